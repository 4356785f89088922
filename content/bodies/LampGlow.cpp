#include "content/bodies/LampGlow.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

constexpr float AboveGround = 0.03f;

void AddGlow(Shape& shape, uint32_t colour, int columns, int rows, const Shape::Places& places,
    const std::function<float(float u, float v)>& strength) {
    const size_t first = shape.mesh.positions.size();
    shape.look = {.colour = colour};
    shape.Sheet(columns, rows, places);
    for (size_t i = first; i < shape.mesh.positions.size(); i++) {
        const float2 uv = shape.mesh.uvs[i];
        shape.mesh.colours[i] = ColourBytes(Varied(colour, strength(uv.x, uv.y) - 1));
    }
}

// Strongest in the middle, nothing at the rim.
float Soft(float share) {
    const float aside = std::abs(share * 2 - 1);
    return SmoothStep(1 - aside);
}

// Two beams that widen into one pool.
void AddBeams(Shape& shape, float front) {
    for (int side : {-1, 1}) {
        AddGlow(
            shape, 0x8A836F, 8, 12,
            [&](float u, float v) {
                const float wide = std::lerp(0.5f, 2.2f, v);
                return float3(side * (0.85f + v * 0.3f) + (u * 2 - 1) * wide, AboveGround,
                    front + 0.4f + v * 9);
            },
            [](float u, float v) { return Soft(u) * SmoothStep(v * 6) * (1 - v) * (1 - v); });
    }
}

void AddShimmer(Shape& shape, float back) {
    AddGlow(
        shape, 0x5A0C0C, 8, 6,
        [&](float u, float v) {
            return float3((u * 2 - 1) * 1.9f, AboveGround, back + 0.2f - v * 3);
        },
        [](float u, float v) { return Soft(u) * (1 - v); });
}

}  // namespace

MeshData GroundGlow(uint32_t colour) {
    constexpr float Strongest = 0.65f;
    constexpr float2 Sills{0.7f, 5.4f}, Reach = Sills + 2.1f;
    const auto place = [&](float u, float v) { return (float2(u, v) * 2.0f - 1.0f) * Reach; };
    // Whoever makes the light change its colour asks the first vertex for it.
    Shape shape;
    shape.look = {.colour = Varied(colour, Strongest - 1)};
    shape.Vertex({{0, AboveGround, 0}});
    AddGlow(
        shape, colour, 24, 48,
        [&](float u, float v) {
            const float2 at = place(u, 1 - v);
            return float3(at.x, AboveGround, at.y);
        },
        [&](float u, float v) {
            const float beyond = glm::length(glm::max(glm::abs(place(u, v)) - Sills, 0.0f));
            const float near = Clamp01(1 - beyond / (Reach.x - Sills.x));
            return Strongest * near;
        });
    return std::move(shape.mesh);
}

MeshData LampGlow(std::string name, float front, float back) {
    Shape shape(std::move(name));
    AddBeams(shape, front);
    AddShimmer(shape, back);
    return std::move(shape.mesh);
}

MeshData HeadGlow(std::string name, float front) {
    Shape shape(std::move(name));
    AddBeams(shape, front);
    return std::move(shape.mesh);
}

MeshData TailGlow(std::string name, float back) {
    Shape shape(std::move(name));
    AddShimmer(shape, back);
    return std::move(shape.mesh);
}
