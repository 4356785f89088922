#include "content/buildings/WashBrush.h"

#include "content/shapes/Palette.h"
#include "engine/drawing/Quality.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr uint32_t InsideBrush = 0x0B1B33;

// Places on it are told by how far across its strips and along them they lie.
float TurnAt(const WashBrush& brush, float2 place) {
    return (brush.hangs ? place.x : -place.y) / brush.radius;
}
float HeightAt(const WashBrush& brush, float2 place) {
    return brush.length / 2 - (brush.hangs ? place.y : place.x);
}

// It grows out of the dark inside, and its end stands off a little. One side of it faces outwards,
// and the other one is seen below the brush.
void AddStrip(Shape& shape, const WashBrush& brush, float2 root, float2 size, float standsOff,
    uint32_t colour, int bends, float facing) {
    uint32_t before[2]{};
    for (int bend = 0; bend <= bends; ++bend) {
        const float share = float(bend) / float(bends);
        const float out = brush.radius * std::lerp(0.62f, standsOff, std::sin(share * Pi / 2));
        shape.look.colour = Mixed(InsideBrush, colour, 0.25f + 0.75f * share);
        uint32_t now[2];
        for (int side : {0, 1}) {
            const float aside = float(side) - 0.5f;
            const float2 place = root + size * float2(aside, share);
            const float turn = TurnAt(brush, place);
            const float3 outwards{std::cos(turn), 0, std::sin(turn)};
            // It is a little round, so that light plays on it.
            const float3 edge = brush.hangs ? float3(-outwards.z, 0, outwards.x) : float3(0, -1, 0);
            now[side] = shape.Vertex({outwards * out + float3(0, HeightAt(brush, place), 0),
                facing * Unit(outwards + edge * aside * 0.9f)});
        }
        if (bend > 0) shape.Face(before[0], before[1], now[1], now[0]);
        std::ranges::copy(now, before);
    }
}

}  // namespace

MeshData MakeBrush(const WashBrush& brush) {
    constexpr float Winding = 1.3f;
    const bool plain = Quality::Now().plain;
    const float gap = brush.gap * (plain ? 2.125f : 1), step = 2.125f * gap, strip = 1.75f * step;
    const auto& [length, radius, shaftAbove, hangs, fine, colours] = brush;

    Shape shape;
    shape.look = {palette::Chrome, 0.3f, 1};
    shape.Limb({0, -length / 2 - 0.1f, 0}, {0, length / 2 + shaftAbove, 0}, 0.05f, 0.05f, 8, 1);
    shape.look = {InsideBrush, 0.95f};
    const float core = 0.66f * radius, end = length / 2 - 0.06f;
    shape.Lathe({{0, -end}, {core, -end}, {core, -end}, {core, end}, {core, end}, {0, end}},
        plain ? 8 : 16);

    // The last ones that hang end where the brush does.
    const float around = 2 * Pi * radius, across = hangs ? around : length,
                along = hangs ? length - 0.7f * strip : around;
    const int columns = int(across / gap), rows = int(along / step);
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            // No two neighbours are alike.
            const float odd = std::fmod(float(row * columns + column) * 0.618f, 1.0f);
            const float2 root{(float(column) + 0.5f * float(row % 2) + 0.25f) * across / columns,
                (float(row) + 0.3f * odd) * along / rows};
            const float wound = (TurnAt(brush, root) + HeightAt(brush, root) * Winding) / (2 * Pi) +
                                4;
            const uint32_t colour = colours[int(wound * 8) % 4];
            for (const float facing : {1.0f, -1.0f})
                AddStrip(shape, brush, root, {0.8f * gap, strip * (0.85f + 0.3f * odd)},
                    0.94f + 0.08f * odd, Varied(colour, 0.12f * (odd - 0.5f)), plain ? 1 : 3,
                    facing);
        }
    }
    return std::move(shape.mesh);
}
