/*
 * Keeps lines and dots as a mesh in the units of the box and hands it to the painter when drawn.
 * Path turns points into rows of four vertices, solid inside and faded at the rim, and joins each
 * row to the one before. Draw has the mesh built again when the size of the area has changed, then
 * copies it into the painter's list with the colours multiplied.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Painter.h"

namespace {

constexpr float LongestCorner = 2;  // a corner is at most so many times as wide as the line

// Nothing where two points lie together.
float2 Direction(float2 from, float2 to) {
    const float length = glm::distance(from, to);
    return length > 1e-5f ? (to - from) / length : float2(0);
}

}  // namespace

void LineMesh::Clear() {
    vertices.clear();
    indices.clear();
    dots.clear();
    Changed();
}

void LineMesh::Line(float2 from, float2 to, float width, Colour color) {
    Path(std::array{from, to}, width, color);
}

void LineMesh::Path(std::span<const float2> points, float width, Colour color) {
    const float pixel = Pixel();
    // The fade is one pixel wide and lies half outside the line: at a width of 4 and a pixel of 1,
    // inner is 1.5 and outer 2.5. A line thinner than a pixel keeps the pixel's width and loses
    // opacity instead.
    const float inner = std::max(width - pixel, 0.0f) / 2, outer = inner + pixel;
    const Colour solid = color.WithAlpha(color.a * std::min(width / pixel, 1.0f));
    const Colour faded = color.WithAlpha(0);

    for (size_t i = 0; i < points.size(); ++i) {
        float2 before = i > 0 ? Direction(points[i - 1], points[i]) : float2(0);
        float2 after = i + 1 < points.size() ? Direction(points[i], points[i + 1]) : float2(0);
        // The ends, and points that lie on their neighbour, borrow the direction of the other
        // side.
        if (before == float2(0)) before = after;
        if (after == float2(0)) after = before;
        const float2 middle = Direction(-before, after);
        const float2 along = middle == float2(0) ? before : middle;  // the path turns right back
        // Square to the bisector, a corner must reach out by 1 / cos of half the turn to keep the
        // line's width: 1.41 at a right angle. The lower bound of 0.5 stops this at 2.
        const float2 aside = float2(-along.y, along.x) /
                             std::max(glm::dot(before, along), 1 / LongestCorner);

        const auto row = static_cast<uint32_t>(vertices.size());
        vertices.push_back({points[i] + aside * outer, faded});
        vertices.push_back({points[i] + aside * inner, solid});
        vertices.push_back({points[i] - aside * inner, solid});
        vertices.push_back({points[i] - aside * outer, faded});
        if (i == 0) continue;
        // Three strips, soft, solid and soft; at - 4 is the same vertex in the row before, which
        // the first point does not have.
        for (uint32_t at = row; at < row + 3; ++at) {
            indices.insert(indices.end(), {at - 4, at, at + 1, at - 4, at + 1, at - 3});
        }
    }
    Changed();
}

void LineMesh::Dot(float2 centre, float radius, Colour color) {
    dots.push_back({centre, radius, color});
    Changed();
}

void LineMesh::Draw(Painter& painter) {
    if (builtFor != painter.area.Size()) {
        builtFor = painter.area.Size();
        Build();
    }
    painter.SetTexture(nullptr);
    // The mesh counts its vertices from 0, while the painter's list may already hold others.
    const uint32_t first = painter.NextVertex();
    for (const Vertex& each : vertices)
        painter.Vertex(each.place, {0, 0}, painter.Ink(each.color, color));
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        painter.Triangle(first + indices[i], first + indices[i + 1], first + indices[i + 2]);
    }
    for (const Spot& each : dots) {
        const Rect middle{each.centre.x, each.centre.y, each.centre.x, each.centre.y};
        painter.Round(
            middle.Middle(float2(2 * each.radius)), each.radius, painter.Ink(each.color, color));
    }
}

float LineMesh::Pixel() const {
    const Canvas* canvas = Owner().Above<Canvas>();
    return canvas ? 1 / canvas->Scale() : 1;
}
