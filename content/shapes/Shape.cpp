#include "content/shapes/Shape.h"

#include "content/shapes/Line.h"
#include "content/shapes/Palette.h"
#include "engine/drawing/Quality.h"

#include <algorithm>
#include <cmath>

namespace {

uint32_t Byte(float value) {
    return static_cast<uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
}

uint32_t SurfaceBytes(const Look& look) {
    return Byte(look.roughness) | Byte(look.metal) << 8 | Byte(look.glow) << 16 |
           Byte(look.alpha) << 24;
}

// Away from a line in the (radius, height) plane that runs upwards.
float2 Outward(float2 from, float2 to) {
    const float2 along = to - from;
    return float2(along.y, -along.x) / std::max(glm::length(along), 1e-6f);
}

}  // namespace

uint32_t Shape::Vertex(const Spot& spot) {
    mesh.positions.push_back(float3(at * float4(spot.place, 1)));
    mesh.normals.push_back(Unit(glm::mat3(at) * spot.normal));
    mesh.uvs.push_back(spot.uv);
    mesh.colours.push_back(ColourBytes(look.colour));
    mesh.surfaces.push_back(SurfaceBytes(look));
    return static_cast<uint32_t>(mesh.positions.size() - 1);
}

void Shape::Triangle(uint32_t a, uint32_t b, uint32_t c) {
    const auto& p = mesh.positions;
    const auto& n = mesh.normals;
    const float3 front = glm::cross(p[b] - p[a], p[c] - p[a]);
    if (glm::dot(front, front) < 1e-14f) return;  // where a surface runs to a point
    if (glm::dot(front, n[a] + n[b] + n[c]) < 0) std::swap(b, c);
    mesh.indices.insert(mesh.indices.end(), {a, b, c});
}

void Shape::Face(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
}

void Shape::Quad(float3 a, float3 b, float3 c, float3 d) {
    const float3 normal = Unit(glm::cross(b - a, d - a));
    const uint32_t first = Vertex({a, normal, {0, 0}});
    Vertex({b, normal, {1, 0}});
    Vertex({c, normal, {1, 1}});
    Vertex({d, normal, {0, 1}});
    Face(first, first + 1, first + 2, first + 3);
}

void Shape::Box(float3 centre, float3 size, float bevel) {
    // Without the narrow faces a box has 12 triangles instead of 44.
    const bool plain = Quality::Now().plain;
    bevel = plain ? 0 : std::min(bevel, 0.48f * std::min({size.x, size.y, size.z}));

    // Each corner has three vertices, one for every face that it touches.
    uint32_t v[8][3];
    for (int i = 0; i < 8; i++) {
        const float3 side{i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1};
        for (int axis = 0; axis < 3; axis++) {
            float3 place = (size / 2.0f - bevel) * side, normal{0};
            place[axis] = size[axis] / 2 * side[axis];
            normal[axis] = side[axis];
            v[i][axis] = Vertex({centre + place, normal});
        }
    }
    for (int a = 0; a < 3; a++) {
        const int b = (a + 1) % 3, x = 1 << a, y = 1 << b, z = 1 << (a + 2) % 3;
        for (int i : {0, x})
            Face(v[i][a], v[i | y][a], v[i | y | z][a], v[i | z][a]);
        for (int i : {0, x, y, x | y}) {
            if (!plain) Face(v[i][a], v[i | z][a], v[i | z][b], v[i][b]);
        }
    }
    if (plain) return;
    for (auto& corner : v)
        Triangle(corner[0], corner[1], corner[2]);
}

void Shape::Lathe(const std::vector<float2>& profile, int segments) {
    const auto apart = [&](size_t i) { return glm::distance(profile[i], profile[i + 1]) > 1e-6f; };
    for (size_t i = 0; i + 1 < profile.size(); i++) {
        if (!apart(i)) continue;
        const float2 from = profile[i], to = profile[i + 1], own = Outward(from, to);
        float2 low = own, high = own;
        if (i > 0 && apart(i - 1)) low += Outward(profile[i - 1], from);
        if (i + 2 < profile.size() && apart(i + 1)) high += Outward(to, profile[i + 2]);

        const auto first = static_cast<uint32_t>(mesh.positions.size());
        for (int k = 0; k <= segments; k++) {
            const float turn = 2 * Pi * k / segments, u = static_cast<float>(k) / segments;
            const float3 out{std::sin(turn), 0, std::cos(turn)}, up{0, 1, 0};
            Vertex({out * from.x + up * from.y, out * low.x + up * low.y, {u, 0}});
            Vertex({out * to.x + up * to.y, out * high.x + up * high.y, {u, 1}});
        }
        for (int k = 0; k < segments; k++) {
            const uint32_t q = first + k * 2;
            Face(q, q + 2, q + 3, q + 1);
        }
    }
}

void Shape::Limb(float3 from, float3 to, float fromRadius, float toRadius, int segments, int caps) {
    const float length = glm::distance(from, to);
    const float3 up = length > 1e-5f ? (to - from) / length : float3(0, 1, 0);
    const float3 right = glm::normalize(
        glm::cross(up, std::abs(up.z) < 0.9f ? float3(0, 0, 1) : float3(1, 0, 0)));
    const auto moved = Move(
        mat4(float4(right, 0), float4(up, 0), float4(glm::cross(right, up), 0), float4(from, 1)));

    std::vector<float2> profile;
    for (int i = 0; i <= caps; i++) {
        const float turn = Pi / 2 * (1 - static_cast<float>(i) / caps);
        profile.push_back({fromRadius * std::cos(turn), -fromRadius * std::sin(turn)});
    }
    for (int i = 0; i <= caps; i++) {
        const float turn = Pi / 2 * static_cast<float>(i) / caps;
        profile.push_back({toRadius * std::cos(turn), length + toRadius * std::sin(turn)});
    }
    Lathe(profile, segments);
}

void Shape::Pipe(const std::vector<float3>& points, float radius, int segments) {
    for (size_t i = 0; i + 1 < points.size(); i++) {
        Limb(points[i], points[i + 1], radius, radius, segments, 1);
    }
}

void Shape::Ball(float3 centre, float3 radius, int segments) {
    Patch(Steps(segments), Steps(segments * 2 / 3), [&](float u, float v) {
        const float turn = 2 * Pi * u, rise = Pi * (v - 0.5f);
        const float3 out{
            std::cos(rise) * std::sin(turn), std::sin(rise), std::cos(rise) * std::cos(turn)};
        return Spot{centre + out * radius, out / radius, {u, v}};
    });
}

void Shape::Loft(const std::vector<Ring>& rings, int segments, int rowsARing) {
    const auto part = [&](float Ring::*value) {
        std::vector<float2> points;
        for (size_t i = 0; i < rings.size(); i++)
            points.push_back({i, rings[i].*value});
        return Line(std::move(points));
    };
    const Line height = part(&Ring::height), halfWidth = part(&Ring::halfWidth),
               halfDepth = part(&Ring::halfDepth), forward = part(&Ring::forward);
    const auto last = static_cast<float>(rings.size() - 1);
    Sheet(segments, static_cast<int>(last) * rowsARing, [&](float u, float v) {
        const float turn = 2 * Pi * u, ring = v * last;
        return float3(halfWidth(ring) * std::sin(turn), height(ring),
            halfDepth(ring) * std::cos(turn) + forward(ring));
    });
}

void Shape::Patch(const std::vector<float>& us, const std::vector<float>& vs,
    const Surface& surface, const Hole& hole) {
    constexpr uint32_t None = ~0u;
    std::vector<uint32_t> made(us.size() * vs.size(), None);  // what lies in a hole needs no vertex
    const auto corner = [&](size_t i, size_t j) {
        uint32_t& vertex = made[j * us.size() + i];
        if (vertex == None) vertex = Vertex(surface(us[i], vs[j]));
        return vertex;
    };
    for (size_t j = 0; j + 1 < vs.size(); j++) {
        for (size_t i = 0; i + 1 < us.size(); i++) {
            if (hole && hole({us[i], vs[j]}, {us[i + 1], vs[j + 1]})) continue;
            Face(corner(i, j), corner(i + 1, j), corner(i + 1, j + 1), corner(i, j + 1));
        }
    }
}

void Shape::Sheet(int columns, int rows, const Places& places) {
    Patch(Steps(columns), Steps(rows), [&](float u, float v) {
        constexpr float Near = 2e-3f;
        const float3 alongU = places(std::min(u + Near, 1.0f), v) -
                              places(std::max(u - Near, 0.0f), v);
        const float3 alongV = places(u, std::min(v + Near, 1.0f)) -
                              places(u, std::max(v - Near, 0.0f));
        return Spot{places(u, v), Unit(glm::cross(alongU, alongV) * 1e4f), {u, v}};
    });
}

int PiecesFor(int curve) {
    return Quality::Now().plain ? (curve + 1) / 2 : curve;
}

std::vector<float> Steps(int count) {
    std::vector<float> steps;
    for (int i = 0; i <= count; i++)
        steps.push_back(static_cast<float>(i) / count);
    return steps;
}

mat4 Shifted(float3 by) {
    return glm::translate(mat4(1), by);
}
mat4 Turned(float degrees, float3 axis) {
    return glm::rotate(mat4(1), glm::radians(degrees), axis);
}
mat4 Along(float3 from, float3 to) {
    const float3 along = to - from;
    return Shifted(from) * Turned(glm::degrees(std::atan2(along.x, along.z)), {0, 1, 0});
}

MeshData WithParts(std::string name, std::initializer_list<const Shape*> shapes) {
    MeshData whole;
    whole.name = std::move(name);
    for (const Shape* shape : shapes) {
        if (shape != *shapes.begin())
            whole.parts.push_back(static_cast<uint32_t>(whole.indices.size()));
        whole.Append(shape->mesh);
    }
    return whole;
}
