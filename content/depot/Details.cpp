#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"
#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr uint32_t Brick = 0xA8583E, Stone = 0x9A968A;

// Rows of bricks with dark joints, no two of the same red.
void AddBricks(Shape& shape, float3 size, float up) {
    if (Quality::Now().plain) {
        shape.look = {Brick, 0.92f};
        return shape.Box({size.x / 2, up + size.y / 2, 0}, size);
    }
    const int rows = int(size.y / 0.15f);
    const float row = size.y / float(rows);
    shape.look = {Varied(Brick, -0.3f), 0.95f};
    shape.Box({size.x / 2, up + size.y / 2, 0}, {size.x - 0.04f, size.y, size.z - 0.04f}, 0.01f);
    for (int i = 0; i < rows; ++i) {
        const float odd = std::fmod(up * 3.7f + float(i) * 0.618f, 1.0f);
        shape.look = {Varied(Brick, 0.2f * odd - 0.08f), 0.92f};
        shape.Box({size.x / 2, up + (float(i) + 0.5f) * row, 0},
            {size.x - 0.02f * odd, row - 0.025f, size.z - 0.03f * odd}, 0.015f);
    }
}

// A flower of stone in its frame, as wide as high.
void AddRosette(Shape& shape, float3 at, int face, float half) {
    const auto there = shape.Move(Shifted(at) * Turned(face * 90.0f, {1, 0, 0}));
    shape.look = {Stone, 0.85f};
    for (int side : {-1, 1}) {
        shape.Box({side * half, 0.02f, 0}, {0.07f, 0.08f, 2 * half + 0.07f}, 0.015f);
        shape.Box({0, 0.02f, side * half}, {2 * half + 0.07f, 0.08f, 0.07f}, 0.015f);
    }
    if (Quality::Now().plain) {
        const auto turned = shape.Move(Turned(45, {0, 1, 0}));
        return shape.Box({0, 0.02f, 0}, {half, 0.06f, half});
    }
    for (int leaf = 0; leaf < 8; ++leaf) {
        const auto turned = shape.Move(Turned(leaf * 45.0f, {0, 1, 0}));
        const float length = half * (leaf % 2 ? 0.62f : 0.85f);
        shape.look = {Varied(Stone, leaf % 2 ? -0.12f : 0.08f), 0.85f};
        shape.Limb({0, 0.03f, length * 0.35f}, {0, 0.02f, length}, half * 0.16f, 0.02f, 6, 1);
    }
    shape.look = {palette::Gold, 0.4f, 0.6f};
    shape.Ball({0, 0.04f, 0}, {half * 0.2f, 0.06f, half * 0.2f}, 8);
}

// Slabs that grow outwards, with a leaf of stone on each corner.
float AddCornice(Shape& shape, float width, float depth, float up) {
    constexpr struct {
        float height, out;
    } Slabs[] = {{0.08f, 0.07f}, {0.13f, 0.2f}, {0.07f, 0.1f}};
    for (const auto& slab : Slabs) {
        shape.look = {Varied(Stone, slab.out - 0.12f), 0.88f};
        shape.Box({(width + slab.out) / 2, up + slab.height / 2, 0},
            {width + slab.out, slab.height, depth + 2 * slab.out}, 0.02f);
        up += slab.height;
    }
    if (Quality::Now().plain) return up;
    shape.look = {Varied(Stone, 0.06f), 0.88f};
    for (int side : {-1, 1}) {
        const float3 corner{width + 0.02f, up, side * depth / 2};
        shape.Limb(corner, corner + float3(0.14f, 0.34f, side * 0.1f), 0.1f, 0.015f, 6, 1);
    }
    return up;
}

// Half of a split gate, its flat side towards -x: storey upon storey, each a little narrower.
void AddGateHalf(Shape& shape) {
    constexpr float Widths[] = {2.5f, 2.1f, 1.7f, 1.3f, 0.95f, 0.62f};
    constexpr float Heights[] = {1.35f, 1.15f, 0.95f, 0.75f, 0.55f, 0.4f};
    shape.look = {Varied(Stone, -0.2f), 0.9f};
    shape.Box({1.55f, 0.2f, 0}, {3.1f, 0.4f, 2.1f}, 0.03f);
    shape.look = {Varied(Stone, -0.1f), 0.9f};
    shape.Box({1.42f, 0.5f, 0}, {2.84f, 0.25f, 1.85f}, 0.03f);
    float up = 0.6f;
    for (int i = 0; i < std::ssize(Widths); ++i) {
        const float width = Widths[i], height = Heights[i], depth = 0.6f + width * 0.38f;
        AddBricks(shape, {width, height, depth}, up);
        if (i < 4) {
            for (int face : {-1, 1})
                AddRosette(
                    shape, {width / 2, up + height / 2, face * depth / 2}, face, height * 0.3f);
        }
        up = AddCornice(shape, width, depth, up + height);
    }
    shape.look = {Varied(Stone, 0.06f), 0.88f};
    shape.Limb({0.24f, up, 0}, {0.2f, up + 0.75f, 0}, 0.2f, 0.02f, 8, 1);
}

// A tall bamboo pole that bends under its long cloth.
void AddBanner(Shape& shape, uint32_t colour) {
    constexpr float Height = 6.5f, Bend = 1.3f, ClothWidth = 0.55f;
    const auto pole = [](float share) {
        return float3(Bend * share * share * share, Height * share, 0);
    };
    shape.look = {0xB99B5A, 0.7f};
    for (int i = 0; i < 6; ++i)
        shape.Limb(
            pole(i / 6.0f), pole((i + 1) / 6.0f), 0.05f - i * 0.005f, 0.045f - i * 0.005f, 5, 1);
    // Bands of gold and white close it at both ends, and a row of diamonds runs up its middle.
    const auto cloth = [&](float across, float share) {
        return pole(0.25f + 0.72f * share) + float3(across * ClothWidth * (0.5f + share),
                                                 -0.2f * across,
                                                 0.12f * across * std::sin(share * 7));
    };
    constexpr struct {
        float from, to;
        uint32_t colour;
    } Bands[] = {{0, 0.05f, palette::Gold}, {0.05f, 0.08f, palette::Cream}, {0.08f, 0.9f, 0},
        {0.9f, 0.93f, palette::Cream}, {0.93f, 1, palette::Gold}};
    for (int side : {-1, 1}) {
        for (const auto& band : Bands) {
            shape.look = {band.colour ? band.colour : colour, 0.8f};
            shape.Sheet(2, band.colour ? 1 : 8, [&](float u, float v) {
                return cloth(side > 0 ? u : 1 - u, Blend(band.from, band.to, v));
            });
        }
        shape.look = {colour == palette::Gold ? palette::Red : palette::Gold, 0.7f};
        for (float middle = 0.16f; middle < 0.88f; middle += 0.115f) {
            const auto corner = [&](float across, float up) {
                return cloth(0.5f + across, middle + up) + float3(0, 0, side * 0.012f);
            };
            const float3 left = corner(-0.26f, 0), right = corner(0.26f, 0);
            const float3 top = corner(0, 0.045f), low = corner(0, -0.045f);
            side < 0 ? shape.Quad(left, top, right, low) : shape.Quad(low, right, top, left);
        }
    }
}

}  // namespace

MeshData MakeGate() {
    Shape shape;
    // The entry lane runs between the two.
    for (int side : {-1, 1}) {
        const auto at = shape.Move(
            Shifted({side > 0 ? -26.4f : -35.4f, 0, -55.6f}) * glm::scale(mat4(1), {side, 1, 1}));
        AddGateHalf(shape);
    }
    for (int i = 0; i < 3; ++i) {
        const auto flag = shape.Move(Shifted({-20 + i * 2.6f, 0, -53}));
        AddFlag(shape, 8);
    }
    return std::move(shape.mesh);
}

MeshData MakeBanners() {
    constexpr uint32_t Colours[] = {
        palette::Red, palette::Gold, palette::Teal, palette::Orange, palette::Cream};
    Shape shape;
    int next = 0;
    const auto add = [&](float x, float z, float heading) {
        const auto at = shape.Move(Shifted({x, 0, z}) * Turned(heading, {0, 1, 0}));
        AddBanner(shape, Colours[next++ % std::size(Colours)]);
    };
    // Farther south one would stand before the company's name, seen from the ticket office's view.
    for (float z = -28.2f; z < -19; z += 4.4f)
        add(-23.9f, z, 0);
    for (float x = -55; x < -36; x += 4.4f)
        add(x, -4.6f, 90);
    return std::move(shape.mesh);
}

MeshData MakeClutter() {
    SeededRandom random(9);
    Shape shape;
    struct Pile {
        float x, z;
        int tyres;
    };
    for (const Pile& pile : {Pile{-39, 7.5f, 5}, {-40.2f, 8, 3}, {-38.8f, 8.9f, 2}, {-56, -47, 4},
             {24, 33.6f, 6}, {25.2f, 34, 3}}) {
        const auto at = shape.Move(Shifted({pile.x, -0.02f, pile.z}));
        AddTyres(shape, pile.tyres);
    }
    for (int i = 0; i < 9; ++i) {
        const auto at = shape.Move(Shifted({-54.5f + i % 5 * 0.75f, -0.02f, 8.8f - i / 5 * 0.8f}));
        AddBarrel(shape, i % 3 ? 0x3C5F7A : 0x9C4A32);
    }
    // Planks, sacks and a heap of sand: something is always being mended.
    for (int i = 0; i < 7; ++i) {
        shape.look = {Varied(palette::Wood, random.Float(-0.2f, 0.1f)), 0.85f};
        shape.Box({-50, 0.05f + i / 3 * 0.09f, -1 + i % 3 * 0.35f}, {4.2f, 0.07f, 0.28f}, 0.01f);
    }
    const auto at = shape.Move(Shifted({-46.6f, 0, -2.8f}));
    AddHeap(shape, 1.6f, palette::Sand);
    return std::move(shape.mesh);
}

MeshData MakeGateArm() {
    constexpr int Stripes = 9;
    constexpr float Stripe = 0.62f, Begins = 0.3f;
    Shape shape;
    for (int i = 0; i < Stripes; ++i) {
        shape.look = {i % 2 ? palette::Cream : palette::Red, 0.5f};
        shape.Box({Begins + (i + 0.5f) * Stripe, 0, 0}, {Stripe, 0.11f, 0.05f}, 0.01f);
    }
    shape.look = {palette::Steel, 0.45f};
    shape.Box({-0.25f, 0, 0}, {1.1f, 0.14f, 0.08f}, 0.02f);
    shape.Box({-0.65f, -0.02f, 0}, {0.35f, 0.34f, 0.16f}, 0.03f);  // its weight
    return std::move(shape.mesh);
}

MeshData MakeGatePost() {
    Shape shape;
    shape.look = {palette::Paving, 0.85f};
    shape.Box({0, 0.06f, -0.32f}, {0.7f, 0.12f, 0.7f}, 0.03f);
    shape.look = {palette::Navy, 0.45f};
    shape.Box({0, 0.62f, -0.32f}, {0.42f, 1.0f, 0.42f}, 0.04f);
    shape.look = {palette::Gold, 0.45f};
    shape.Box({0, 1.15f, -0.32f}, {0.46f, 0.06f, 0.46f}, 0.02f);
    shape.Limb({0, GateArmHeight, -0.14f}, {0, GateArmHeight, 0.02f}, 0.07f, 0.07f, 8, 1);
    // The fork in which the arm comes to rest.
    shape.look = {palette::Steel, 0.45f};
    shape.Box({5.85f, GateArmHeight / 2 - 0.05f, 0}, {0.08f, GateArmHeight - 0.1f, 0.08f}, 0.01f);
    for (int side : {-1, 1}) {
        shape.Box({5.85f, GateArmHeight - 0.04f, side * 0.07f}, {0.08f, 0.2f, 0.03f}, 0.01f);
    }
    return std::move(shape.mesh);
}

// Open on all sides above the sill, under a small tiled roof.
MeshData MakeGuardPost() {
    constexpr float Half = 1.05f, Sill = 1.0f, Eaves = 2.45f;
    Shape shape;
    shape.look = {palette::Paving, 0.85f};
    shape.Box({0, 0.07f, 0}, {2.7f, 0.14f, 2.7f}, 0.03f);
    for (float heading : {0.0f, 90.0f, 180.0f, 270.0f}) {
        const auto at = shape.Move(Turned(heading, {0, 1, 0}));
        const bool door = heading == 180;
        const float width = door ? 0.6f : 2 * Half, x = door ? -Half + 0.3f : 0;
        shape.look = {palette::Plaster, 0.85f};
        shape.Box({x, Sill / 2 + 0.1f, Half}, {width, Sill, 0.12f}, 0.03f);
        shape.look = {palette::PlasterBase, 0.85f};
        shape.Box({x, 0.28f, Half + 0.02f}, {width + 0.02f, 0.3f, 0.14f}, 0.03f);
        shape.look = {palette::Wood, 0.7f};
        if (!door) shape.Box({0, Sill + 0.13f, Half + 0.04f}, {width + 0.1f, 0.06f, 0.3f}, 0.02f);
        shape.Box({Half, Eaves / 2 + 0.05f, Half}, {0.13f, Eaves, 0.13f}, 0.02f);
    }
    shape.look = {palette::TubeLight, 0.5f, 0, 1};
    shape.Box({0, Eaves - 0.02f, 0}, {1.0f, 0.05f, 0.12f}, 0.02f);
    const auto roof = shape.Move(Shifted({0, Eaves + 0.05f, 0}));
    AddHipRoof(shape, {.width = 3.2f, .depth = 3.2f, .rise = 1.15f}, 0.1f, 0.25f);
    return std::move(shape.mesh);
}

MeshData MakeBarrier() {
    constexpr int Stripes = 9;
    Shape shape;
    for (float lane : {-30.0f, 34.0f}) {
        const auto at = shape.Move(Shifted({lane, 0, -53}));
        for (int side : {-1, 1}) {
            shape.look = {palette::Steel, 0.5f};
            shape.Box({side * 2.6f, 0.55f, 0}, {0.3f, 1.1f, 0.3f}, 0.03f);
        }
        for (int i = 0; i < Stripes; ++i) {
            shape.look = {i % 2 ? palette::Cream : palette::Red, 0.6f};
            for (float height : {0.55f, 1.0f})
                shape.Box({(i - Stripes / 2) * 0.6f, height, 0}, {0.6f, 0.16f, 0.06f}, 0.01f);
        }
    }
    return std::move(shape.mesh);
}
