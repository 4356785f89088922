#pragma once

#include "content/cars/CarShape.h"

constexpr int BothSides[] = {-1, 1};

namespace looks {
constexpr Look Gap{.colour = 0x101215, .roughness = 0.8f},
    Plastic{.colour = 0x24272B, .roughness = 0.6f}, Under{.colour = 0x15171A, .roughness = 0.95f},
    Chrome{.colour = 0xC9CCD0, .roughness = 0.15f, .metal = 1},
    Glass{.colour = 0x5A6874, .roughness = 0.05f};
}  // namespace looks

// Between doors and lids. Where edges aren't smoothed a thin dark line would break up into dots, so
// it is wider there, and fainter.
uint32_t SeamColour(uint32_t paint);
float HalfSeam();

enum class End { Nose, Tail };

// Lays pieces on the skin of a car: lamps, windows, trims and gaps.
class CarPanels {
public:
    CarPanels(const CarShape& car, bool near) : car(car), skin(car.outline), near(near) {}

    const CarShape& car;
    const BodySkin skin;
    const bool near;  // from afar, gaps and letters would only flicker

    // How finely something is divided. The lowest tier takes fewer triangles also from near.
    int Parts(int fromNear, int fromAfar) const;

    Look Paint() const { return {car.paints.front(), 0.25f}; }
    Look Seam() const { return {SeamColour(car.paints.front()), 0.8f}; }

    // `way` is 0 in the middle of that end and 1 where the right flank begins, -1 on the left.
    Spot On(End end, float way, float height, float lift = 0) const;

    // A sheet whose corners are round: `corner` is the share of its height that they take, `across`
    // that of its width. Its v runs upwards.
    static void Rounded(
        Shape& shape, int columns, const Shape::Surface& surface, float across, float corner);

    // On one side only, or across the middle if `from` is 0.
    void Lay(Shape& shape, End end, int side, const Piece& piece, float lift, float corner) const;
    void Flank(Shape& shape, int side, float2 z, float2 heights, float lift) const;
    void Line(Shape& shape, End end, float way, float height, float lift = 0.004f) const;

    // The side windows follow the slant of nose and tail. Each goes from one post to the next; the
    // first begins at the front.
    float WindowFront(float height, float post = INFINITY) const;
    float WindowBack(float height, float post = -INFINITY) const;
    static constexpr float ScreenEdge = 0.80f, RearEdge = 0.74f;  // how far round the others reach
};

void AddSkin(const CarPanels& panels, Shape& paint);
void AddWindows(const CarPanels& panels, Shape& paint, Shape& glass);
void AddNose(const CarPanels& panels, Shape& paint);
void AddTail(const CarPanels& panels, Shape& paint);
void AddFlanks(const CarPanels& panels, Shape& paint);
void AddRoof(const CarPanels& panels, Shape& paint);
