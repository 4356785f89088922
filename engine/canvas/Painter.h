#pragma once

#include "engine/canvas/Box.h"
#include "engine/drawing/QuadList.h"

#include <span>

class Backdrop;
struct TextLayout;

inline float4 AsFloat4(const Colour& colour) {
    return {colour.r, colour.g, colour.b, colour.a};
}
inline float4 AsFloat4(const Rect& rect) {
    return {rect.left, rect.bottom, rect.right, rect.top};
}

constexpr Rect Everywhere{-1e6f, -1e6f, 1e6f, 1e6f};

// Makes triangles of what graphics draw. They count in the units of their box, from its pivot.
class Painter {
public:
    // Where it draws; set by those who call a graphic.
    QuadList* quads = nullptr;
    Placement place;  // of the pivot, in pixels
    Rect area, clip;  // of the box, in its units; of what may be drawn, in pixels
    float pixelsPerUnit = 1;
    float4 tint{1};                     // over all colours
    const Backdrop* copyFor = nullptr;  // draws in its colour only

    // The last ones drawn. Their picture is white at 0, 0, so it serves plain colours as well.
    Ref<Texture> letters;

    float Pixel() const;  // its size here, in units

    // A colour as it comes out here.
    uint32_t Ink(Colour colour, Colour times = {1, 1, 1, 1}) const;
    static uint32_t Faded(uint32_t ink) { return ink & 0x00FFFFFF; }

    // Comes before what shows it. A plain colour has none, and shows the point 0, 0 of it.
    void SetTexture(const Ref<Texture>& texture);
    void Quad(const Rect& rect, const float4& uv, uint32_t ink);
    void Letters(const TextLayout& layout, float2 upperLeft, Colour colour);

    // With round corners and a soft edge.
    void Round(const Rect& rect, float radius, uint32_t ink);

    // A net of quads, given by the borders of its columns and rows. A turned one gets a soft edge.
    struct Border {
        float place, texture;
        bool faded = false;
    };
    void Net(std::span<const Border> columns, std::span<const Border> rows, uint32_t ink);

    // Other shapes: vertices, then triangles by the vertices' numbers.
    uint32_t NextVertex() const { return static_cast<uint32_t>(quads->vertices.size()); }
    uint32_t Vertex(float2 point, float2 uv, uint32_t ink);
    void Triangle(uint32_t a, uint32_t b, uint32_t c);
};
