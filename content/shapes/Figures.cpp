#include "content/shapes/Figures.h"

namespace {

// Each figure is one stroke of the pen, in a field one wide and 1.5 high.
std::span<const float2> StrokeOf(char figure) {
    static constexpr float2 Zero[] = {{0.5f, 1.5f}, {0.87f, 1.32f}, {1, 0.75f}, {0.87f, 0.18f},
        {0.5f, 0}, {0.13f, 0.18f}, {0, 0.75f}, {0.13f, 1.32f}, {0.5f, 1.5f}},
                            One[] = {{0.2f, 1.15f}, {0.6f, 1.5f}, {0.6f, 0}},
                            Two[] = {{0.03f, 1.15f}, {0.2f, 1.42f}, {0.5f, 1.5f}, {0.85f, 1.4f},
                                {0.95f, 1.08f}, {0.75f, 0.7f}, {0, 0}, {1, 0}},
                            Three[] = {{0.05f, 1.35f}, {0.5f, 1.5f}, {0.9f, 1.3f}, {0.88f, 0.98f},
                                {0.42f, 0.8f}, {0.92f, 0.6f}, {0.95f, 0.2f}, {0.5f, 0},
                                {0.03f, 0.16f}},
                            Four[] = {{0.72f, 0}, {0.72f, 1.5f}, {0, 0.42f}, {1, 0.42f}},
                            Five[] = {{0.92f, 1.5f}, {0.18f, 1.5f}, {0.1f, 0.84f}, {0.55f, 0.95f},
                                {0.95f, 0.7f}, {0.95f, 0.25f}, {0.5f, 0}, {0.03f, 0.15f}},
                            Six[] = {{0.82f, 1.5f}, {0.3f, 1.1f}, {0.02f, 0.5f}, {0.16f, 0.1f},
                                {0.5f, 0}, {0.86f, 0.1f}, {1, 0.46f}, {0.82f, 0.8f}, {0.5f, 0.9f},
                                {0.08f, 0.66f}},
                            Seven[] = {{0, 1.5f}, {1, 1.5f}, {0.35f, 0}},
                            Eight[] = {{0.5f, 0.8f}, {0.12f, 1}, {0.15f, 1.35f}, {0.5f, 1.5f},
                                {0.85f, 1.35f}, {0.88f, 1}, {0.5f, 0.8f}, {0.03f, 0.5f},
                                {0.06f, 0.13f}, {0.5f, 0}, {0.94f, 0.13f}, {0.97f, 0.5f},
                                {0.5f, 0.8f}},
                            Nine[] = {{0.18f, 0}, {0.7f, 0.4f}, {0.98f, 1}, {0.84f, 1.4f},
                                {0.5f, 1.5f}, {0.14f, 1.4f}, {0, 1.04f}, {0.18f, 0.7f},
                                {0.5f, 0.6f}, {0.92f, 0.84f}},
                            Empty[] = {{0.95f, 0}, {0.1f, 0}, {0.1f, 0.78f}, {0.8f, 0.78f},
                                {0.1f, 0.78f}, {0.1f, 1.5f}, {0.95f, 1.5f}},
                            Full[] = {{0.1f, 0}, {0.1f, 0.78f}, {0.8f, 0.78f}, {0.1f, 0.78f},
                                {0.1f, 1.5f}, {0.95f, 1.5f}};
    switch (figure) {
    case '0': return Zero;
    case '1': return One;
    case '2': return Two;
    case '3': return Three;
    case '4': return Four;
    case '5': return Five;
    case '6': return Six;
    case '7': return Seven;
    case '8': return Eight;
    case '9': return Nine;
    case 'E': return Empty;
    case 'F': return Full;
    default: return {};
    }
}

}  // namespace

void DrawLine(Shape& shape, std::span<const float2> points, float wide) {
    constexpr float Lift = 0.006f;
    uint32_t left = 0, right = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const float2 along = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0],
                     aside = float2(-along.y, along.x) * (wide / 2 / glm::length(along + 1e-6f));
        const auto vertex = [&](float2 place) {
            return shape.Vertex({{place.x, Lift, place.y}, {0, 1, 0}});
        };
        const uint32_t newLeft = vertex(points[i] + aside), newRight = vertex(points[i] - aside);
        if (i > 0) shape.Face(left, newLeft, newRight, right);
        left = newLeft, right = newRight;
    }
}

void WriteFigures(Shape& shape, std::string_view text, float2 middle, float high) {
    constexpr float Apart = 1.42f;
    const float size = high / 1.5f;
    float2 corner = middle - float2(Apart * (text.size() - 1.0f) + 1, 1.5f) * (size / 2);
    for (char figure : text) {
        std::vector<float2> points;
        for (float2 point : StrokeOf(figure))
            points.push_back(corner + point * size);
        DrawLine(shape, points, high * 0.17f);
        corner.x += Apart * size;
    }
}
