#include "content/buildings/Roofs.h"

#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

#include <array>

namespace {

constexpr uint32_t Trim = 0xE9E2D2, Rust = 0x8E5A3C;

void AddEaves(Shape& shape, const Roof& roof) {
    shape.look = {Trim, 0.8f};
    // Far enough in that from above no thin line of it glitters below the tiles.
    shape.Box({0, -0.06f, 0}, {roof.width - 0.24f, 0.14f, roof.depth - 0.24f}, 0.03f);
}

}  // namespace

void AddHipRoof(Shape& shape, const Roof& roof, float ridge, float course) {
    SeededRandom random(roof.seed);
    if (Quality::Now().plain) course *= 2;
    const int courses = std::max(3, int(std::hypot(roof.rise, roof.depth / 2) / course));
    const auto ring = [&](int at, float lift) {
        const float share = float(at) / courses, x = Blend(roof.width, ridge, share) / 2,
                    y = roof.rise * share + lift, z = Blend(roof.depth / 2, 0.02f, share);
        return std::array{float3(-x, y, z), float3(x, y, z), float3(x, y, -z), float3(-x, y, -z)};
    };
    for (int i = 0; i < courses; ++i) {
        const auto under = ring(i, -0.02f), low = ring(i, 0.035f), high = ring(i + 1, 0);
        for (int side = 0; side < 4; ++side) {
            const int next = (side + 1) % 4;
            shape.look = {Varied(roof.colour, random.Float(-0.07f, 0.07f)), 0.85f};
            shape.Quad(low[side], low[next], high[next], high[side]);
            shape.look = {Varied(roof.colour, -0.25f), 0.9f};
            shape.Quad(under[side], under[next], low[next], low[side]);
        }
    }

    shape.look = {Varied(roof.colour, -0.2f), 0.8f};
    const float3 left{-ridge / 2, roof.rise + 0.02f, 0}, right{ridge / 2, roof.rise + 0.02f, 0};
    shape.Limb(left, right, 0.09f, 0.09f, 6, 1);
    for (float z : {-roof.depth / 2, roof.depth / 2}) {
        shape.Limb(left, {-roof.width / 2, 0.05f, z}, 0.075f, 0.075f, 5, 1);
        shape.Limb(right, {roof.width / 2, 0.05f, z}, 0.075f, 0.075f, 5, 1);
    }
    AddEaves(shape, roof);
}

void AddJogloRoof(Shape& shape, float width, float depth) {
    const float over = 2 * JogloEaves, upperDepth = depth * 0.64f,
                upperWidth = width - depth * 0.52f;
    AddHipRoof(shape, {width + over, depth + over, 1.35f}, width - depth * 0.6f);
    shape.look = {palette::Plaster, 0.85f};
    shape.Box({0, 1.0f, 0}, {upperWidth - 1.4f, 1.1f, upperDepth - 1.6f}, 0.04f);
    const auto up = shape.Move(Shifted({0, 1.5f, 0}));
    AddHipRoof(shape, {upperWidth, upperDepth, upperDepth * 0.46f}, upperWidth - upperDepth * 1.3f);
}

void AddSheetRoof(Shape& shape, const Roof& roof, float rust) {
    constexpr float SheetWidth = 0.8f, Thick = 0.05f, RibHeight = 0.05f, RibWidth = 0.05f;
    SeededRandom random(roof.seed);
    const int sheets = std::max(1, int(roof.width / SheetWidth));
    for (int side : {-1, 1}) {
        const auto on = [&](float x, float share, float lift) {
            return float3(x, roof.rise * (1 - share) + lift, side * share * roof.depth / 2);
        };
        // Clockwise from above on either side of the ridge.
        const auto strip = [&](float from, float to, float liftFrom, float liftTo) {
            float3 a = on(from, 0, liftFrom), b = on(to, 0, liftTo);
            float3 c = on(to, 1, liftTo), d = on(from, 1, liftFrom);
            side > 0 ? shape.Quad(d, c, b, a) : shape.Quad(a, b, c, d);
        };
        for (int i = 0; i < sheets; ++i) {
            const float from = roof.width * (float(i) / sheets - 0.5f),
                        to = from + roof.width / sheets;
            const bool old = random.Float() < rust;
            const uint32_t colour = Varied(
                old ? Rust : roof.colour, random.Float(-0.06f, 0.06f) * (1 + 2 * rust));
            shape.look = {colour, old ? 0.9f : 0.45f};
            strip(from, to, Thick, Thick);
            shape.look.colour = Varied(colour, 0.06f);
            strip(from - RibWidth, from, Thick, Thick + RibHeight);
            strip(from, from + RibWidth, Thick + RibHeight, Thick);
        }
        shape.look = {Varied(roof.colour, -0.3f), 0.6f};
        const float half = roof.width / 2;
        const float3 a = on(-half, 0, 0), b = on(half, 0, 0), c = on(half, 1, 0),
                     d = on(-half, 1, 0);
        side > 0 ? shape.Quad(a, b, c, d) : shape.Quad(d, c, b, a);  // seen from below
        shape.Box({0, 0.02f, side * roof.depth / 2}, {roof.width, 0.16f, 0.05f}, 0.01f);
    }
    shape.look = {Varied(roof.colour, -0.12f), 0.5f};
    shape.Box({0, roof.rise + 0.08f, 0}, {roof.width + 0.06f, 0.06f, 0.4f}, 0.02f);
}

void AddGable(Shape& shape, float width, float rise, uint32_t colour) {
    shape.look = {colour, 0.9f};
    const float3 out{0, 0, 1};
    const uint32_t top = shape.Vertex({{0, rise, 0}, out});
    shape.Vertex({{width / 2, 0, 0}, out});
    shape.Vertex({{-width / 2, 0, 0}, out});
    shape.Triangle(top, top + 1, top + 2);
}
