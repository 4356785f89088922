#include "bus_company/depot/CorvaGarage3D.h"
#include "content/buildings/Roofs.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"
#include "engine/base/Random.h"

namespace {

using Garage = CorvaGarage3D;

constexpr float LanesMiddle = (Garage::LoopZ + Garage::Lane2Z) / 2;

// ---- Workshop ----
constexpr float ShopWest = -216.1f, ShopEast = -171.5f, ShopSouth = 19.2f, ShopNorth = 34.6f;
constexpr float ShopMiddle = (ShopWest + ShopEast) / 2, ShopLength = ShopEast - ShopWest,
                ShopDepth = ShopNorth - ShopSouth;

void AddPump(Shape& shape) {
    shape.look = {palette::Cream, 0.4f};
    shape.Box({0, 0.95f, 0}, {0.75f, 1.6f, 0.5f}, 0.06f);
    shape.look = {palette::Red, 0.4f};
    shape.Box({0, 1.85f, 0}, {0.8f, 0.3f, 0.54f}, 0.05f);
    for (int side : {-1, 1}) {
        shape.look = {.colour = 0xBFE3C8, .roughness = 0.1f, .glow = 0.5f};
        shape.Box({0, 1.35f, side * 0.25f}, {0.42f, 0.26f, 0.03f}, 0.01f);
        shape.look = {palette::Rubber, 0.8f};
        shape.Pipe({{0.30f, 1.3f, side * 0.27f}, {0.46f, 0.7f, side * 0.34f},
                       {0.40f, 0.45f, side * 0.3f}, {0.36f, 1.0f, side * 0.28f}},
            0.022f, 6);
    }
}

// Walls, a trough of water and a hoist: what stands along the back of a workshop bay.
void AddToolWall(Shape& shape, uint32_t seed) {
    SeededRandom random(seed);
    shape.look = {palette::Red, 0.45f};
    shape.Box({-1.2f, 0.5f, 0}, {0.8f, 0.95f, 0.45f}, 0.03f);
    shape.look = {palette::Steel, 0.5f};
    shape.Box({0.7f, 0.85f, 0.05f}, {1.8f, 0.08f, 0.5f});
    for (float x : {-0.1f, 1.5f})
        shape.Box({x, 0.42f, 0.05f}, {0.08f, 0.84f, 0.4f}, 0.01f);
    shape.look = {0x39536E, 0.7f};
    shape.Box({0.7f, 1.75f, 0.22f}, {2.0f, 1.1f, 0.05f}, 0.01f);
    for (int i = 0; i < 8; ++i) {
        shape.look = {i % 3 ? palette::Chrome : palette::Orange, 0.4f};
        shape.Box({-0.1f + i * 0.23f, 1.75f + random.Float(-0.2f, 0.2f), 0.18f},
            {0.05f, random.Float(0.25f, 0.6f), 0.03f}, 0.01f);
    }
}

}  // namespace

MeshData MakeFuelStop() {
    constexpr float Clear = 5.6f, HalfLength = 8, Posts = 5;
    Shape shape;
    const auto at = shape.Move(Shifted({Garage::FuelX, 0, LanesMiddle}));
    shape.look = {palette::Platform, 0.85f};
    shape.Box({0, 0.06f, 0}, {14, 0.24f, 1.8f}, 0.05f);
    for (float x : {-3.2f, 0.0f, 3.2f}) {
        const auto pump = shape.Move(Shifted({x, 0.1f, 0}));
        AddPump(shape);
    }
    shape.look = {palette::Cream, 0.4f};
    for (float x : {-Posts, Posts})
        shape.Box({x, Clear / 2, 0}, {0.5f, Clear, 0.5f}, 0.06f);
    shape.Box({0, Clear + 0.15f, 0}, {2 * HalfLength, 0.3f, 13.2f}, 0.05f);
    for (int side : {-1, 1}) {
        shape.look = {palette::Red, 0.4f};
        shape.Box({0, Clear + 0.35f, side * 6.6f}, {2 * HalfLength + 0.2f, 0.75f, 0.12f}, 0.04f);
        shape.Box({side * HalfLength, Clear + 0.35f, 0}, {0.12f, 0.75f, 13.2f}, 0.04f);
        shape.look = {palette::Cream, 0.4f};
        shape.Box({0, Clear + 0.2f, side * 6.66f}, {2 * HalfLength + 0.2f, 0.14f, 0.04f}, 0.01f);
    }
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    for (float x : {-5.0f, 0.0f, 5.0f}) {
        for (float z : {-4.2f, 4.2f})
            shape.Box({x, Clear - 0.02f, z}, {1.1f, 0.06f, 0.7f}, 0.02f);
    }
    return std::move(shape.mesh);
}

MeshData MakeWashFrame() {
    constexpr float HalfWidth = 2.9f, Height = 5.3f, HalfLength = 3.6f;
    Shape shape;
    for (float z : {-HalfLength, 0.0f, HalfLength}) {
        shape.look = {palette::Teal, 0.35f};
        for (int side : {-1, 1}) {
            shape.Box({side * HalfWidth, Height / 2, z}, {0.34f, Height, 0.5f}, 0.06f);
            shape.look = {palette::Platform, 0.85f};
            shape.Box({side * HalfWidth, 0.1f, z}, {0.7f, 0.3f, 0.9f}, 0.05f);
            shape.look = {palette::Teal, 0.35f};
        }
        shape.Box({0, Height, z}, {2 * HalfWidth + 0.5f, 0.45f, 0.55f}, 0.06f);
    }
    shape.look = {palette::Cream, 0.4f};
    for (int side : {-1, 1}) {
        shape.Box({side * HalfWidth, Height + 0.2f, 0}, {0.3f, 0.3f, 2 * HalfLength + 0.6f}, 0.05f);
        // Pipes with nozzles.
        shape.look = {palette::Chrome, 0.3f, 1};
        for (float height : {1.0f, 2.2f, 3.4f})
            shape.Limb({side * (HalfWidth - 0.25f), height, -HalfLength},
                {side * (HalfWidth - 0.25f), height, HalfLength}, 0.03f, 0.03f, 6, 1);
        shape.look = {palette::Cream, 0.4f};
    }
    return std::move(shape.mesh);
}

MeshData MakeWashBrush() {
    constexpr float Length = 4, Radius = 0.5f;
    Shape shape;
    shape.look = {palette::Chrome, 0.3f, 1};
    shape.Limb({0, -Length / 2 - 0.2f, 0}, {0, Length / 2 + 0.2f, 0}, 0.05f, 0.05f, 8, 1);
    // Tufts of two blues wind round the shaft.
    shape.Sheet(20, 24, [&](float u, float v) {
        const float turn = -2 * std::numbers::pi_v<float> * u,
                    tuft = Radius * (0.9f + 0.1f * std::sin(turn * 5 + v * 30));
        return float3(tuft * std::cos(turn), (v - 0.5f) * Length, tuft * std::sin(turn));
    });
    for (size_t i = 0; i < shape.mesh.positions.size(); ++i) {
        const float3 place = shape.mesh.positions[i];
        if (glm::length(float2(place.x, place.z)) < 0.3f) continue;
        const float wind = std::atan2(place.z, place.x) + place.y * 2;
        shape.mesh.colours[i] = ColourBytes(std::sin(wind * 2) > 0 ? 0x2F6FB0 : 0x4E93CC);
        shape.mesh.surfaces[i] = 0xFF0000E0;  // dull
    }
    return std::move(shape.mesh);
}

MeshData MakeWorkshop() {
    constexpr float Clear = 5.6f;
    Shape shape;
    shape.look = {0xA9A498, 0.7f};
    shape.Box(
        {ShopMiddle, -0.04f, (ShopSouth + ShopNorth) / 2}, {ShopLength, 0.1f, ShopDepth}, 0.02f);

    shape.look = {palette::Plaster, 0.88f};
    shape.Box({ShopMiddle, Clear / 2, ShopNorth}, {ShopLength, Clear, 0.25f}, 0.03f);
    for (float x : {ShopWest, ShopEast})
        shape.Box({x, Clear / 2, (ShopSouth + ShopNorth) / 2}, {0.25f, Clear, ShopDepth}, 0.03f);
    shape.look = {palette::PlasterBase, 0.85f};
    shape.Box({ShopMiddle, 0.4f, ShopNorth - 0.1f}, {ShopLength, 0.8f, 0.16f});

    for (size_t bay = 0; bay < Garage::BayX.size(); ++bay) {
        const float x = Garage::BayX[bay];
        if (bay % 2 == 0) {
            shape.look = {palette::Steel, 0.45f};
            const float post = x - 2.2f;
            shape.Box({post, Clear / 2, ShopSouth + 0.3f}, {0.3f, Clear, 0.3f}, 0.03f);
            shape.look = {palette::RoadYellow, 0.6f};
            shape.Box({post, 0.6f, ShopSouth + 0.3f}, {0.36f, 1.2f, 0.36f}, 0.03f);
        }
        AddStripe(shape, {x - 2.2f, 0.02f, ShopSouth}, {x - 2.2f, 0.02f, ShopNorth - 0.3f}, 0.12f,
            palette::RoadYellow);
        // The pit, from which one works on a bus's belly.
        shape.look = {0x3A3A38, 0.9f};
        shape.Box({x, 0.005f, ShopSouth + 7.2f}, {0.9f, 0.03f, 8}, 0.005f);
        {
            const auto tools = shape.Move(Shifted({x, 0, ShopNorth - 0.42f}));
            AddToolWall(shape, uint32_t(bay));
        }
        shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
        shape.Box({x, Clear - 0.25f, ShopSouth + 4}, {0.16f, 0.06f, 2.4f}, 0.015f);
        shape.Box({x, Clear - 0.25f, ShopSouth + 10}, {0.16f, 0.06f, 2.4f}, 0.015f);
    }
    shape.look = {palette::Navy, 0.4f};
    shape.Box({ShopMiddle, Clear + 0.1f, ShopSouth + 0.1f}, {ShopLength + 0.6f, 0.9f, 0.3f}, 0.04f);
    shape.look = {palette::Gold, 0.3f, 1};
    shape.Box(
        {ShopMiddle, Clear - 0.38f, ShopSouth + 0.08f}, {ShopLength + 0.62f, 0.07f, 0.34f}, 0.01f);

    const auto up = shape.Move(Shifted({ShopMiddle, Clear + 0.1f, (ShopSouth + ShopNorth) / 2}));
    AddSheetRoof(shape, {ShopLength + 1, ShopDepth + 1, 2.2f, 0x7FA0A8, 11});
    return std::move(shape.mesh);
}

MeshData MakeBuildingSite() {
    SeededRandom random(5);
    Shape shape;
    const auto at = shape.Move(Shifted({ShopMiddle, 0, (ShopSouth + ShopNorth) / 2}));
    // The first steel stands already.
    for (int i = 0; i < 6; ++i) {
        const float x = (i - 2.5f) * 8.8f;
        shape.look = {0xA9A498, 0.9f};
        for (float z : {-6.5f, 6.5f}) {
            shape.Box({x, 0.1f, z}, {0.9f, 0.4f, 0.9f}, 0.03f);
            if (i > 2) continue;
            shape.look = {0x8E4B35, 0.6f, 0.2f};
            shape.Box({x, 2.6f, z}, {0.24f, 5, 0.24f}, 0.02f);
            shape.look = {0xA9A498, 0.9f};
        }
    }
    shape.look = {0xCDB98A, 0.95f};  // sand, and gravel
    shape.Ball({9, -0.4f, -3}, {3.2f, 1.9f, 2.6f}, 14);
    shape.look = {0x8F8C86, 0.95f};
    shape.Ball({14.5f, -0.5f, -1}, {2.4f, 1.7f, 2.2f}, 14);
    for (int i = 0; i < 12; ++i) {  // bricks on pallets
        shape.look = {Varied(palette::PlasterBase, random.Float(-0.1f, 0.1f)), 0.9f};
        shape.Box({2.0f + i % 3 * 1.5f, 0.45f + i / 6 * 0.82f, 3.5f + i / 3 % 2 * 1.4f},
            {1.2f, 0.75f, 1.0f}, 0.02f);
    }
    for (int i = 0; i < 23; ++i) {  // a fence of old sheets
        shape.look = {Varied(i % 4 ? 0x9BA3A4 : 0x8E5A3C, random.Float(-0.08f, 0.08f)), 0.7f};
        shape.Box({(i - 11) * 2.0f, 0.95f, -ShopDepth / 2 - 0.6f}, {1.96f, 1.9f, 0.05f}, 0.01f);
    }
    return std::move(shape.mesh);
}
