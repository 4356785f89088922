#include "content/town/Trees.h"

namespace {

void AddTrunk(Shape& shape, float height, float radius) {
    shape.look = {Varied(palette::Bark, -0.1f), 0.9f};
    shape.Lathe({{radius, 0}, {radius * 0.8f, height}}, 3);
}

}  // namespace

void AddGardenTree(Block& block, uint32_t seed) {
    // The kinds that AddTree grows. Few gardens have the red one.
    constexpr uint32_t Greens[] = {0x6E9A45, 0x4F7F36, 0x7FA04A, 0xB2583A, palette::Leaves};
    constexpr uint32_t Kinds = std::size(Greens), Red = 3;
    if (seed % Kinds == Red && seed / Kinds % 5) ++seed;
    if (block.near) return AddTree(block, seed);
    const uint32_t kind = seed % Kinds;
    const float height = 7 + float(kind), reach = height * 0.42f;
    constexpr int Sides = 6;
    AddTrunk(block.walls, height * 0.5f, 0.25f);
    const uint32_t green = Greens[kind];
    const auto turned = block.leaves.Move(Turned(float(seed % 360), {0, 1, 0}));
    const auto ring = [&](float share, float up) {
        std::vector<float3> points;
        for (int i = 0; i < Sides; ++i) {
            const float turn = 2 * Pi * (float(i) + up) / Sides,
                        bump = Noise({float(seed % 91) + up, float(i) * 1.7f}) - 0.5f;
            const float wide = reach * share * (1 + 0.5f * bump);
            points.emplace_back(
                wide * std::sin(turn), height * up + 0.9f * bump, wide * std::cos(turn));
        }
        return points;
    };
    Shape& leaves = block.leaves;
    const auto add = [&](const std::vector<float3>& points, float lighter) {
        leaves.look = {Varied(green, lighter), 0.8f};
        const auto first = uint32_t(leaves.mesh.positions.size());
        for (const float3 point : points)
            leaves.Vertex({point, Unit(float3(point.x, point.y - height * 0.45f, point.z))});
        return first;
    };
    const uint32_t low = add(ring(0.7f, 0.42f), -0.32f), middle = add(ring(1, 0.62f), -0.1f),
                   high = add(ring(0.62f, 0.84f), 0.06f),
                   top = add({{0, height * 0.93f, 0}}, 0.14f);
    for (uint32_t i = 0; i < Sides; ++i) {
        const uint32_t next = (i + 1) % Sides;
        leaves.Face(low + i, middle + i, middle + next, low + next);
        leaves.Face(middle + i, high + i, high + next, middle + next);
        leaves.Triangle(high + i, top, high + next);
    }
}

void AddGardenPalm(Block& block, uint32_t seed) {
    if (block.near) return AddPalm(block, seed);
    const float height = 7.4f + float(seed % 5) * 0.9f, reach = 2.6f;
    AddTrunk(block.walls, height, 0.16f);
    Shape& leaves = block.leaves;
    leaves.look = {palette::PalmLeaves, 0.8f};
    for (int i = 0; i < 6; ++i) {
        const float turn = float(seed % 7) + 2 * Pi * float(i) / 6;
        const float3 out{std::sin(turn), 0, std::cos(turn)}, side{out.z * 0.5f, 0, -out.x * 0.5f};
        const float3 root{0, height, 0}, middle = root + out * (reach * 0.5f) + float3(0, 0.5f, 0);
        leaves.Quad(root, middle - side, root + out * reach - float3(0, 0.8f, 0), middle + side);
    }
}

void AddGardenBananas(Block& block, uint32_t seed) {
    if (block.near) AddBananas(block, seed);
}
