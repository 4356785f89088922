#include "content/characters/Sewing.h"

#include "content/shapes/Shade.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float PatternSize = 0.32f;  // metres that a fabric's picture covers

}  // namespace

void Sewing::Cloth(float tone, float roughness) {
    const auto grey = uint32_t(std::lround(Clamp01(tone) * 255));
    look = {grey << 16 | grey << 8 | grey, roughness};
}

void Sewing::Own(uint32_t colour, float roughness, float metal) {
    look = {colour, roughness, metal, 1};
}

void Sewing::KeepPatternSize(size_t first, float around) {
    const mat4 back = glm::inverse(at);
    const float repeats = std::max(std::round(around / PatternSize), 1.0f);
    for (size_t i = first; i < mesh.uvs.size(); ++i)
        mesh.uvs[i] = {
            mesh.uvs[i].x * repeats, float3(back * float4(mesh.positions[i], 1)).y / PatternSize};
}

int Sewing::Corners(int usual, int least) {
    constexpr float AtLow = 0.6f;
    return Quality::Level() > 0 ? usual : std::max(int(std::lround(AtLow * float(usual))), least);
}

void Sewing::Loft(const std::vector<Ring>& rings, int columns, int rowsARing) {
    Shape::Loft(rings, Corners(columns, 6), rowsARing);
}

void Sewing::Sheet(int columns, int rows, const Places& places) {
    Shape::Sheet(Corners(columns, 4), Corners(rows, 2), places);
}

void Sewing::Pipe(const std::vector<float3>& points, float radius, int segments) {
    Shape::Pipe(points, radius, Corners(segments, 4));
}

void Sewing::Wrap(const std::vector<Ring>& rings, int columns, int rowsARing) {
    const size_t first = mesh.positions.size();
    float widest = 0;
    for (const Ring& ring : rings)
        widest = std::max(widest, ring.halfWidth + ring.halfDepth);
    Loft(rings, columns, rowsARing);
    KeepPatternSize(first, Pi * widest);
}

void Sewing::Cut(int columns, int rows, const Places& places) {
    const size_t first = mesh.positions.size();
    Sheet(columns, rows, places);
    float2 size{0};
    for (int i = 0; i < 8; ++i) {
        const float from = float(i) / 8, to = float(i + 1) / 8;
        size += float2(glm::distance(places(from, 0.5f), places(to, 0.5f)),
            glm::distance(places(0.5f, from), places(0.5f, to)));
    }
    for (size_t i = first; i < mesh.uvs.size(); ++i)
        mesh.uvs[i] *= size / PatternSize;
}

std::vector<float2> Sewing::RoundEnd(float radius, float length) {
    std::vector<float2> radii;
    for (const float degrees : {88.0f, 66.0f, 44.0f, 22.0f}) {
        const float turn = glm::radians(degrees);
        radii.push_back({-radius * std::sin(turn) / length, radius * std::cos(turn)});
    }
    return radii;
}

void Sewing::Sleeve(float3 from, float3 to, const std::vector<float2>& radii, int columns) {
    const auto moved = Move(UpAlong(from, to));
    std::vector<Ring> rings;
    for (float2 each : radii)
        rings.push_back({each.x * glm::distance(from, to), each.y, each.y});
    Wrap(rings, columns);
}

void Sewing::Ball(float3 centre, float3 radius, int segments) {
    const size_t first = mesh.positions.size();
    Shape::Ball(centre, radius, Corners(segments, 6));
    KeepPatternSize(first, 2 * Pi * radius.x);
}

void Sewing::OverHead(
    const ByHeading& edge, const Thickness& over, int columns, int rows, float crown) {
    const size_t first = mesh.positions.size();
    Sheet(columns, rows, [&](float u, float v) {
        const float heading = 360 * u - 180;
        return form.Head(heading, std::lerp(edge(heading), crown, v), over(heading, v));
    });
    KeepPatternSize(first, 2 * Pi * 0.12f);
}

void Sewing::OnHead(float2 headings, const ByHeading& lower, const ByHeading& upper, float over) {
    Sheet(18, 6, [&](float u, float v) {
        const float heading = std::lerp(headings.x, headings.y, u);
        const float thick = std::pow(std::sin(Pi * u) * std::sin(Pi * v), 0.35f);
        return form.Head(
            heading, std::lerp(lower(heading), upper(heading), v), over * thick - 0.003f);
    });
}

// Soft shade in its folds, and where arms and legs lie close to the body.
MeshData Sewing::Finish(std::string name) {
    mesh.name = std::move(name);
    if (mesh.indices.empty()) return std::move(mesh);
    Shade shade;
    shade.Add(mesh);
    shade.Bake(mesh, {.reach = 0.22f, .rays = 16, .least = 0.55f, .above = 0.010f});
    return std::move(mesh);
}
