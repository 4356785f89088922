#pragma once

#include "content/shapes/Line.h"
#include "engine/pictures/Picture.h"

// One side of a bus, unrolled and painted in metres: x counts from the middle of the nose (0) to
// the middle of the tail, y from the ground. The eave lies at 3.52 m, above it comes the roof.
constexpr float FlankEnd = 14.4f, FlankSill = 0.34f, FlankTop = 4.88f;

// The company's name stands there, in 341 x 113 pixels of 2048. Nothing else may.
constexpr float2 NamePlace{6.10f, 0.90f}, NameSize{2.4f, 0.50f};

// A batik motif says for each place how far it is from the nearest edge of a figure, in metres;
// negative inside.
using Motif = float (*)(float2 place);

// A colour, or one that turns into another between two places. An opacity below 1 lets the ground
// shine through; a motif leaves out all but its figures.
struct Ink {
    Ink(uint32_t colour, float opacity = 1)
        : colour(colour), to(colour), opacity(opacity), toOpacity(opacity) {}
    Ink(uint32_t colour, uint32_t to, float2 begin, float2 end)
        : colour(colour), to(to), begin(begin), end(end) {}

    // Appears between two places, and is strongest at `end`.
    static Ink Rising(uint32_t colour, float2 begin, float2 end, float strongest = 1);
    Ink In(Motif figures) const;

    uint32_t colour, to;
    float2 begin{0}, end{0};
    float opacity = 1, toOpacity = 1;
    Motif motif = nullptr;
};

// The outline of a closed shape.
using Path = std::vector<float2>;

class Flank {
public:
    Flank(int width, const Ink& ground);

    void Fill(const Path& path, const Ink& ink);  // where a path overlaps itself, it is filled once
    void Fill(const std::vector<Path>& paths, const Ink& ink);  // as one shape

    // Both sides in one square picture.
    PictureData BothSides() &&;

private:
    float2 Pixel(float2 place) const;
    float2 Metres(float2 pixel) const;
    void AddEdge(float2 from, float2 to);

    PictureData picture;
    int2 size;                 // of one side
    std::vector<float> edges;  // how much of the shape begins at each pixel
};
