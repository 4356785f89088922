#include "content/trains/Track.h"

#include "content/shapes/Palette.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float RailHeight = 0.17f, HeadWidth = 0.075f;
constexpr float BedHalf = 1.5f, BedFoot = 2.3f, Shoulder = 2.9f, Slope = 1.6f;  // from the middle
constexpr float SleeperLength = 2, SleeperWidth = 0.24f;
constexpr uint32_t Ballast = 0x938A7E, Earth = 0x8E8058, Grass = 0x6F8A42, Concrete = 0xB9B2A5;
constexpr uint32_t Worn = 0xD4D3CE, Rust = 0x54402F;

}  // namespace

float3 AheadOn(const Way& way, float at) {
    return Unit(way(at + 1) - way(at - 1));
}

float3 RightOf(const Way& way, float at) {
    return Unit(glm::cross(float3(0, 1, 0), AheadOn(way, at)));
}

mat4 PoseOn(const Way& way, float at) {
    return Shifted(way(at)) * mat4(LookAlong(AheadOn(way, at)));
}

void Track::AddStrip(
    Shape& shape, const Way& way, float from, float to, float2 left, float2 right) {
    const float step = near ? 5 : 10;  // in a bend of 375 m the rails then stray by 8 mm
    shape.Patch(Steps(std::max(1, int((to - from) / step))), {0, 1}, [&](float u, float v) {
        const float at = std::lerp(from, to, u);
        const float3 beside = RightOf(way, at), up{0, 1, 0};
        const float2 edge = Blend(left, right, v), out(left.y - right.y, right.x - left.x);
        const float3 place = way(at) + beside * edge.x + up * edge.y;
        return Spot{place, Unit(beside * out.x + up * out.y), {place.x, place.z}};
    });
}

void Track::AddRails(const Way& way, float from, float to) {
    for (const float side : {-1.0f, 1.0f}) {
        const float middle = side * (Gauge + HeadWidth) / 2;
        const float half = near ? HeadWidth / 2 : HeadWidth * 0.8f;  // or it would flicker
        steel.look = {Worn, 0.35f, 0.4f};
        AddStrip(steel, way, from, to, {middle - half, 0}, {middle + half, 0});
        if (!near) continue;
        steel.look = {Rust, 0.8f};
        AddStrip(steel, way, from, to, {middle - half - 0.02f, -RailHeight}, {middle - half, 0});
        AddStrip(steel, way, from, to, {middle + half, 0}, {middle + half + 0.02f, -RailHeight});
    }
}

void Track::Add(const Way& way, float from, float to) {
    AddRails(way, from, to);

    const float top = -RailHeight - 0.03f, foot = top - 0.5f;
    const auto strip = [&](uint32_t colour, float2 left, float2 right) {
        bed.look = {colour, 0.95f, 1};  // no joints, no pools
        AddStrip(bed, way, from, to, left, right);
    };
    const uint32_t middle = near ? Ballast : Mixed(Ballast, Concrete, 0.35f);
    strip(middle, {-BedHalf, top}, {BedHalf, top});
    const float outer = Shoulder + (dam + foot) * Slope;
    for (const float side : {-1.0f, 1.0f}) {
        const auto both = [&](uint32_t colour, float2 inner, float2 outside) {
            if (side < 0)
                strip(colour, {-outside.x, outside.y}, {-inner.x, inner.y});
            else
                strip(colour, inner, outside);
        };
        both(Varied(Ballast, -0.08f), {BedHalf, top}, {BedFoot, foot});
        both(Earth, {BedFoot, foot}, {Shoulder, foot - 0.03f});
        both(Grass, {Shoulder, foot - 0.03f}, {outer, -dam - 0.05f});
    }
    AddSleepers(way, from, to, Concrete);
}

// Only their tops look out of the ballast.
void Track::AddSleepers(const Way& way, float from, float to, uint32_t colour) {
    if (!near) return;
    const bool plain = Quality::Now().plain;
    constexpr float X = SleeperLength / 2, Z = SleeperWidth / 2, Down = -0.06f, Lean = 0.03f;
    for (float at = std::ceil(from / SleeperApart) * SleeperApart; at < to; at += SleeperApart) {
        const auto moved = steel.Move(PoseOn(way, at) * Shifted({0, -RailHeight, 0}));
        steel.look = {Varied(colour, 0.16f * (Noise(float2(at * 3.7f, 1)) - 0.5f)), 0.9f};
        steel.Quad({-X, 0, -Z}, {-X, 0, Z}, {X, 0, Z}, {X, 0, -Z});
        if (plain) continue;
        steel.look.colour = Varied(colour, -0.3f);
        steel.Quad({-X, Down, -Z - Lean}, {-X, 0, -Z}, {X, 0, -Z}, {X, Down, -Z - Lean});
        steel.Quad({X, Down, Z + Lean}, {X, 0, Z}, {-X, 0, Z}, {-X, Down, Z + Lean});
    }
}

void Track::AddCrossing(const Way& way, float at, float width) {
    constexpr float Gap = 0.06f, Top = -0.012f;
    const auto moved = steel.Move(PoseOn(way, at));
    const float inner = Gauge / 2 - Gap, outer = Gauge / 2 + HeadWidth + 0.01f;
    steel.look = {0x6E6A64, 0.9f};
    const int slabs = int(width / 1.5f);
    for (int i = 0; i < slabs; ++i) {
        const float z = (float(i) + 0.5f - float(slabs) / 2) * width / float(slabs),
                    length = width / float(slabs) - 0.02f;
        steel.look.colour = Varied(0x77726B, 0.1f * (Noise(float2(at, i * 2.3f)) - 0.5f));
        steel.Box({0, Top - 0.08f, z}, {2 * inner, 0.16f, length}, 0.015f);
        for (const float side : {-1.0f, 1.0f})
            steel.Box({side * (outer + 0.35f), Top - 0.08f, z}, {0.7f, 0.16f, length}, 0.015f);
    }
}

void Track::AddTelegraph(const Way& way, float from, float to) {
    constexpr float Apart = 50, Aside = -8.6f, Foot = -1.4f, Top = 5.2f, Thick = 0.018f;
    const auto pose = [&](float at) { return PoseOn(way, at) * Shifted({Aside, 0, 0}); };
    const float first = (std::ceil(from / Apart - 0.5f) + 0.5f) * Apart;
    for (float at = first; at < to; at += Apart) {
        const auto pole = steel.Move(pose(at));
        steel.look = {0x6B5A49, 0.9f};
        steel.Box({0, (Foot + Top) / 2, 0}, {0.17f, Top - Foot, 0.17f}, 0.03f);
        if (!near) continue;
        steel.Box({0, Top - 0.35f, 0}, {1.3f, 0.1f, 0.1f}, 0.015f);
        steel.look = {palette::Cream, 0.4f};
        for (const float x : {-0.55f, 0.0f, 0.55f})
            steel.Box({x, x == 0 ? Top + 0.07f : Top - 0.23f, 0}, {0.07f, 0.14f, 0.07f}, 0.02f);
    }
    if (!near) return;
    wires.look = {0x2B2C2E, 0.7f};
    for (const float x : {-0.55f, 0.0f, 0.55f}) {
        for (float at = first; at < to; at += Apart) {
            wires.Patch(Steps(6), {0, 1}, [&](float u, float v) {
                constexpr float Sag = 0.7f;
                const float up = x == 0 ? Top + 0.12f : Top - 0.18f;
                const float3 place(
                    pose(at + u * Apart) * float4(x, up - Sag * 4 * u * (1 - u) + v * Thick, 0, 1));
                return Spot{place, -RightOf(way, at)};
            });
        }
    }
}
