#include "content/nature/Trees.h"
#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "engine/drawing/Quality.h"

#include <array>

namespace {

// Grown once, and placed often.
struct Grown {
    MeshData wood, leaves;
};
using Grow = void (*)(Plants& plants, uint32_t seed);

constexpr int Kinds = 5;
using Grove = std::array<Grown, Kinds>;

Grove GrowAll(Grow grow, float detail) {
    Grove all;
    for (int i = 0; i < Kinds; ++i) {
        Plants plants;
        plants.detail = detail;
        grow(plants, uint32_t(i + 1));
        all[size_t(i)] = {std::move(plants.wood.mesh), std::move(plants.leaves.mesh)};
    }
    return all;
}

constexpr uint32_t Greens[Kinds] = {palette::Leaves, 0x6E9A45, 0x4F7F36, 0x7FA04A, 0xC9552F};
constexpr uint32_t Flame = 4;  // the tree that is red with blossoms

float TreeHeight(uint32_t seed) {
    return 5.2f + float(seed) * 0.7f;
}
void GrowTree(Plants& plants, uint32_t seed) {
    const uint32_t kind = seed % Kinds;
    plants.AddShadeTree(float3(0), TreeHeight(seed), seed, Greens[kind]);
    if (kind != Flame) return;
    // It blossoms above, and between the blossoms and below its leaves are green.
    Plants green;
    green.detail = plants.detail;
    green.AddShadeTree(float3(0), TreeHeight(seed), seed, palette::Leaves);
    MeshData& leaves = plants.leaves.mesh;
    for (size_t i = 0; i < leaves.colours.size(); ++i) {
        const float3 at = leaves.positions[i];
        const float blossoms = Noise(float2(at.x + at.y, at.z - at.y) * 1.3f) +
                               1.4f * (at.y / TreeHeight(seed) - 0.72f);
        if (blossoms < 0.45f) leaves.colours[i] = green.leaves.mesh.colours[i];
    }
}
// A trunk, and one ball for all of its leaves.
void GrowFarTree(Plants& plants, uint32_t seed) {
    const float height = TreeHeight(seed);
    plants.wood.look = {palette::Bark, 0.9f};
    AddPost(plants.wood, {0, 0, 0}, height * 0.6f, height * 0.06f);
    plants.leaves.Patch(Steps(7), Steps(4), [&](float u, float v) {
        const float turn = 2 * Pi * u, rise = Pi * (v - 0.5f);
        const float3 out{
            std::cos(rise) * std::sin(turn), std::sin(rise), std::cos(rise) * std::cos(turn)};
        plants.leaves.look = {Varied(Greens[seed % Kinds], Blend(-0.3f, 0.12f, v)), 0.75f};
        return Spot{float3(0, height * 0.7f, 0) + out * float3(0.45f, 0.26f, 0.45f) * height, out};
    });
}

float PalmHeight(uint32_t seed) {
    return 6.5f + float(seed) * 0.9f;
}
void GrowPalm(Plants& plants, uint32_t seed) {
    plants.AddPalm(float3(0), PalmHeight(seed), seed);
}
void GrowFarPalm(Plants& plants, uint32_t seed) {
    constexpr int Fronds = 9;
    const float height = PalmHeight(seed);
    plants.wood.look = {0x8B7660, 0.9f};
    AddPost(plants.wood, {0, 0, 0}, height, 0.24f);
    plants.leaves.look = {palette::PalmLeaves, 0.6f};
    for (int i = 0; i < Fronds; ++i) {
        const float turn = float(i) * 2.4f, rise = i % 3 ? 0.7f : -0.2f;
        const float3 out{std::sin(turn), 0, std::cos(turn)},
            side{out.z * 0.5f, -0.2f, -out.x * 0.5f}, root{0, height, 0},
            middle = root + out * 1.6f + float3(0, rise, 0);
        plants.leaves.Quad(
            root, middle + side, root + out * 3.1f + float3(0, rise - 1.3f, 0), middle - side);
    }
}

// As it is from afar, on the lowest tier or behind the houses, and near by.
using Groves = std::array<Grove, 3>;

void Put(Block& block, const Groves& groves, uint32_t seed) {
    const bool full = block.near && !Quality::Now().plain;
    const Grown& plant = groves[full ? 2 : block.near || block.behind ? 1 : 0][seed % Kinds];
    const mat4 turned = Turned(float(seed * 67 % 360), {0, 1, 0});
    block.walls.mesh.Append(plant.wood, block.walls.at * turned);
    block.leaves.mesh.Append(plant.leaves, block.leaves.at * turned);
}

}  // namespace

void AddTree(Block& block, uint32_t seed) {
    static const Groves trees{
        GrowAll(GrowFarTree, 1), GrowAll(GrowTree, 0.15f), GrowAll(GrowTree, 0.28f)};
    Put(block, trees, seed);
    block.AddSolid({0, 1.5f, 0}, {0.5f, 3, 0.5f});
}

void AddPalm(Block& block, uint32_t seed) {
    static const Groves palms{
        GrowAll(GrowFarPalm, 1), GrowAll(GrowPalm, 0.12f), GrowAll(GrowPalm, 0.3f)};
    Put(block, palms, seed);
    block.AddSolid({0, 1.5f, 0}, {0.3f, 3, 0.3f});
}

namespace {

// It rises, bends under its weight and hangs. The wind has torn it along its veins, piece by piece.
struct BananaLeaf {
    float3 root, out;
    float reach, rise;
    uint32_t green;

    float3 At(float share) const {
        const float up = rise * 2.6f * share - (rise * 2.2f + reach * 0.35f) * share * share;
        return root + out * (reach * share * (1 - 0.16f * share)) + float3(0, up, 0);
    }
    static float Width(float share) {
        return 0.36f *
               std::sqrt(std::max(0.0f, std::sin(Pi * std::min(1.0f, 0.05f + 0.95f * share))));
    }
};

void AddBananaLeaf(Shape& leaves, SeededRandom& random, const BananaLeaf& leaf, int pieces) {
    constexpr float Stalk = 0.12f;  // of the length
    const bool fine = pieces > 2;
    const float3 side(leaf.out.z, 0, -leaf.out.x);
    const auto add = [&](float3 place, float3 normal, float lighter) {
        leaves.look = {Varied(leaf.green, lighter), 0.55f};
        return leaves.Vertex({place, Unit(normal)});
    };
    const auto shareAt = [&](int i) { return Blend(Stalk, 1.0f, float(i) / float(pieces)); };
    for (int i = 0; i < pieces; ++i) {
        const float from = shareAt(i), to = shareAt(i + 1);
        const float3 low = leaf.At(from), high = leaf.At(to),
                     up = glm::cross(Unit(high - low), side) * -1.0f;
        const float3 upwards = up.y < 0 ? -up : up;
        for (const float hand : {-1.0f, 1.0f}) {
            const float droop = random.Float(0.1f, 0.5f),
                        torn = fine ? random.Float(0.02f, 0.24f) : 0;
            const auto edge = [&](float share, float width) {
                return leaf.At(share) + side * (hand * width) + float3(0, 0.1f - droop * width, 0);
            };
            const float3 normal = upwards + side * (hand * 0.35f);
            const float lighter = random.Float(-0.06f, 0.08f);
            const uint32_t first = add(low, upwards, lighter + 0.05f);
            add(edge(Blend(from, to, torn), BananaLeaf::Width(from + 0.05f)), normal,
                lighter - 0.16f);
            add(edge(Blend(to, from, torn * 0.3f), BananaLeaf::Width(to - 0.03f)), normal,
                lighter - 0.1f);
            add(high, upwards, lighter + 0.08f);
            leaves.Face(first, first + 1, first + 2, first + 3);
        }
        if (!fine) continue;
        const float thick = Blend(0.035f, 0.012f, to);
        const float3 above = upwards * 0.012f;
        const uint32_t rib = add(low + above - side * thick, upwards, 0.42f);
        add(low + above + side * thick, upwards, 0.42f);
        add(high + above + side * thick, upwards, 0.42f);
        add(high + above - side * thick, upwards, 0.42f);
        leaves.Face(rib, rib + 1, rib + 2, rib + 3);
    }
}

}  // namespace

void AddBananas(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    const bool plain = Quality::Now().plain;
    const int stems = block.near ? 2 : 1, pieces = !block.near || plain ? 2 : 6;
    for (int stem = 0; stem < stems; ++stem) {
        // The second one is its child.
        const float size = stem ? 0.75f : 1, high = size * random.Float(1.8f, 2.4f);
        const int fronds = !block.near ? 3 : (stem ? 5 : 7) - plain;
        const auto at = block.Move(
            Shifted({float(stem) * 0.9f, 0, float(stem) * random.Float(-0.6f, 0.6f)}));
        block.walls.look = {0x8C9A52, 0.8f};
        block.walls.Lathe({{0.14f, 0}, {0.09f, high}}, 5);
        for (int i = 0; i < fronds; ++i) {
            // The young ones stand in the middle, the old ones hang.
            const float turn = float(i) * 2.4f + random.Float(-0.3f, 0.3f),
                        old = float(i) / float(fronds);
            const BananaLeaf leaf{{0, high - 0.1f, 0}, {std::sin(turn), 0, std::cos(turn)},
                size * Blend(1.1f, 2.0f, old) * random.Float(0.9f, 1.1f),
                size * Blend(1.5f, 0.5f, old),
                Varied(0x7DA544, random.Float(-0.12f, 0.1f) - 0.1f * old)};
            AddBananaLeaf(block.leaves, random, leaf, pieces);
        }
    }
}

void AddHedge(Block& block, float3 from, float3 to, uint32_t seed) {
    constexpr float High = 1.1f, Half = 0.35f;
    const float length = glm::distance(from, to);
    const auto at = block.Move(Along(from, to));
    SeededRandom random(seed);
    Shape& leaves = block.leaves;
    const int pieces = std::max(1, int(length / (block.near ? 0.8f : 4)));
    // An uneven row of dark green, and light tips that stick out of it.
    const auto section = [&](int piece, int corner) {
        const float bump = 0.12f *
                           Noise({float(piece) * 0.9f + float(seed % 97), float(corner) * 3.1f});
        const float x = corner == 0 || corner == 3 ? Half : Half * 0.8f;
        return float3(corner < 2 ? -x - bump : x + bump,
            corner == 0 || corner == 3 ? 0 : High + bump, length * float(piece) / float(pieces));
    };
    for (int i = 0; i < pieces; ++i) {
        for (int side = 0; side < 3; ++side) {
            leaves.look = {
                Varied(0x56803A, (side == 1 ? 0.12f : -0.08f) + random.Float(-0.06f, 0.06f)),
                0.75f};
            leaves.Quad(section(i, side), section(i + 1, side), section(i + 1, side + 1),
                section(i, side + 1));
        }
        if (!block.near) continue;
        for (int tip = 0; tip < 3; ++tip) {
            const float3 root{random.Float(-Half, Half), High,
                length * (float(i) + random.Float()) / float(pieces)};
            const float3 lean{random.Float(-0.2f, 0.2f), 0.22f, random.Float(-0.2f, 0.2f)};
            leaves.look = {Varied(0x6E9A45, random.Float(-0.1f, 0.2f)), 0.75f};
            leaves.Quad(root, root + lean * 0.5f + float3(0.09f, 0, 0.05f), root + lean,
                root + lean * 0.5f - float3(0.09f, 0, 0.05f));
        }
    }
    leaves.look = {Varied(0x56803A, -0.12f), 0.75f};
    leaves.Quad(section(0, 0), section(0, 1), section(0, 2), section(0, 3));
    leaves.Quad(section(pieces, 3), section(pieces, 2), section(pieces, 1), section(pieces, 0));
    block.AddSolid({0, High / 2, length / 2}, {2 * Half, High, length});
}

void AddRiceField(Block& block, float2 size, uint32_t seed) {
    constexpr float Bank = 0.5f, RowWidth = 0.9f;
    SeededRandom random(seed);
    const uint32_t green = OneOf(
        random, {0x7C9A42, 0x8CA349, 0x6D8E3F, 0x9AA052, 0xB0A45C, 0x7F9B45});
    const bool flooded = random.Int(0, 4) == 0;
    const float2 half{size.x / 2 - Bank, 0};
    const auto lay = [&](float2 low, float2 high, float height, const Look& look) {
        block.ground.look = look;
        block.ground.Quad({low.x, height, low.y}, {low.x, height, high.y}, {high.x, height, high.y},
            {high.x, height, low.y});
    };
    // Earth banks between the fields are also the paths.
    lay({-size.x / 2, -size.y}, {size.x / 2, 0}, 0.05f, {0x8C8457, 0.95f, 1});
    lay({-half.x, -size.y + Bank}, {half.x, -Bank}, 0.07f,
        flooded ? Look{0x5B6A58, 0.06f, 1} : Look{Varied(green, -0.25f), 0.95f, 1});
    if (!block.near) return;

    // Each row stands up a little, so that it moves against the next one as one drives by.
    const float high = flooded ? 0.22f : random.Float(0.4f, 0.7f);
    const bool plain = Quality::Now().plain;
    const float apart = plain ? 2 * RowWidth : RowWidth, piece = plain ? 2.4f : 0.75f;
    const int rows = int((size.y - 2 * Bank) / apart), pieces = std::max(1, int(size.x / piece));
    Shape& leaves = block.leaves;
    for (int row = 0; row < rows; ++row) {
        const float z = -Bank - (float(row) + 0.5f) * apart;
        uint32_t low = 0;
        for (int i = 0; i <= pieces; ++i) {
            const float x = half.x * (2 * float(i) / float(pieces) - 1);
            const float3 up{0, 0.9f, 0.3f};
            leaves.look = {Varied(green, plain ? -0.22f : -0.32f), 0.8f};
            const uint32_t root = leaves.Vertex({{x, 0.07f, z}, up});
            leaves.look = {Varied(green, random.Float(0, 0.16f)), 0.8f};
            const float3 tip{plain ? x : x + piece * random.Float(0.2f, 0.8f),
                high * random.Float(0.8f, 1.15f), z + random.Float(-0.12f, 0.12f)};
            leaves.Vertex({tip, up});
            // One plant beside the other, or from row to row a hedge of few pieces.
            if (i && plain) leaves.Face(low, root, root + 1, low + 1);
            if (i && !plain) leaves.Triangle(low, low + 1, root);
            low = root;
        }
    }
}
