#include "content/garage/chassis/Metalwork.h"

#include "engine/base/Spline.h"

namespace {

// Local y runs along the way between the points.
mat4 Standing(float3 from, float3 along) {
    const float3 up = Unit(along);
    const float3 right = Unit(
        glm::cross(up, std::abs(up.z) < 0.9f ? float3(0, 0, 1) : float3(1, 0, 0)));
    return {float4(right, 0), float4(up, 0), float4(glm::cross(right, up), 0), float4(from, 1)};
}

}  // namespace

void AddTurned(
    Shape& shape, float3 from, float3 to, const std::vector<float2>& profile, int segments) {
    const auto moved = shape.Move(Standing(from, to - from));
    shape.Lathe(profile, segments);
}

void AddCan(Shape& shape, float3 from, float3 to, float radius, int segments, float bevel) {
    const float length = glm::distance(from, to);
    bevel = std::min({bevel, radius / 3, length / 3});
    AddTurned(shape, from, to,
        {{0, 0}, {radius - bevel, 0}, {radius - bevel, 0}, {radius, bevel},
            {radius, length - bevel}, {radius - bevel, length}, {radius - bevel, length},
            {0, length}},
        segments);
}

void AddTube(Shape& shape, float3 from, float3 to, float2 size) {
    const auto moved = shape.Move(Standing(from, to - from));
    const float length = glm::distance(from, to);
    shape.Box({0, length / 2, 0}, {size.x, length, size.y}, 0.006f);
}

void AddBar(Shape& shape, const std::vector<float3>& path, float2 size) {
    // Each side of the section, by its two corners and the way out of it; x is sideways.
    struct Side {
        float2 from, to, out;
    };
    constexpr Side Sides[] = {{{-1, -1}, {1, -1}, {0, -1}}, {{1, -1}, {1, 1}, {1, 0}},
        {{1, 1}, {-1, 1}, {0, 1}}, {{-1, 1}, {-1, -1}, {-1, 0}}};
    const float3 right{1, 0, 0};
    const size_t last = path.size() - 1;
    const auto along = [&](size_t i) {
        return Unit(path[std::min(i + 1, last)] - path[i ? i - 1 : 0]);
    };
    const auto corner = [&](size_t i, float2 at) {
        const float2 out = at * size / 2.0f;
        return path[i] + right * out.x + glm::cross(along(i), right) * out.y;
    };
    for (const Side& side : Sides) {
        for (size_t i = 0; i <= last; i++) {
            const float3 normal = right * side.out.x + glm::cross(along(i), right) * side.out.y;
            const uint32_t now = shape.Vertex({corner(i, side.from), normal});
            shape.Vertex({corner(i, side.to), normal});
            if (i) shape.Face(now - 2, now - 1, now + 1, now);
        }
    }
    for (size_t end : {size_t{0}, last}) {
        const float3 normal = along(end) * (end ? 1.0f : -1.0f);
        const uint32_t first = shape.Vertex({corner(end, Sides[0].from), normal});
        for (int i = 1; i < 4; i++)
            shape.Vertex({corner(end, Sides[i].from), normal});
        shape.Face(first, first + 1, first + 2, first + 3);
    }
}

void AddHose(Shape& shape, const std::vector<float3>& through, float radius, int sides, int steps) {
    const std::vector<float3> path = SmoothThrough(through, steps);

    // The ring is carried on from point to point, so that the skin never twists.
    float3 right{0};
    uint32_t before = 0;
    for (size_t i = 0; i < path.size(); i++) {
        const float3 along = Unit(path[std::min(i + 1, path.size() - 1)] - path[i ? i - 1 : 0]);
        if (!i) right = std::abs(along.y) < 0.9f ? float3(0, 1, 0) : float3(1, 0, 0);
        right = Unit(right - along * glm::dot(right, along));
        const float3 ahead = glm::cross(along, right);
        const auto now = static_cast<uint32_t>(shape.mesh.positions.size());
        for (int k = 0; k <= sides; k++) {
            const float turn = 2 * Pi * k / sides;
            const float3 out = right * std::cos(turn) + ahead * std::sin(turn);
            shape.Vertex({path[i] + out * radius, out});
        }
        for (int k = 0; i && k < sides; k++)
            shape.Face(before + k, before + k + 1, now + k + 1, now + k);
        before = now;
    }
}

void AddBolt(Shape& shape, float3 place, float3 out, float radius) {
    AddTurned(shape, place, place + out,
        {{radius, 0}, {radius, radius * 0.8f}, {radius, radius * 0.8f}, {0, radius}}, 6);
}
