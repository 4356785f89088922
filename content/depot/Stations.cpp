#include "bus_company/depot/yard/DepotYard.h"
#include "content/buildings/WashBrush.h"
#include "content/depot/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/drawing/Quality.h"

namespace {

using Garage = DepotYard;

constexpr float LanesMiddle = (Garage::LoopZ + Garage::Lane2Z) / 2;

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

MeshData MakeLamp(uint32_t colour) {
    Shape shape;
    shape.look = {.colour = colour, .roughness = 0.3f, .glow = 1};
    shape.Ball(float3(0), float3(0.16f), 10);
    return std::move(shape.mesh);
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
    const bool plain = Quality::Now().plain;
    Shape shape;
    // A wet floor falls away to the grating in its middle.
    shape.look = {0x5B5E5F, 0.25f};
    shape.Box({0, 0.006f, 0}, {2 * HalfWidth - 0.5f, 0.02f, 2 * HalfLength + 1}, 0.005f);
    shape.look = {palette::Dark, 0.6f};
    for (int bar = -9; bar <= 9; ++bar)
        shape.Box({0, 0.012f, bar * 0.38f}, {0.5f, 0.025f, 0.2f}, 0.005f);

    for (float z : {-HalfLength, 0.0f, HalfLength}) {
        shape.look = {palette::Teal, 0.35f};
        shape.Box({0, Height, z}, {2 * HalfWidth + 0.5f, 0.34f, 0.36f}, 0.05f);
        for (int side : {-1, 1}) {
            const float x = side * HalfWidth;
            shape.look = {palette::Teal, 0.35f};
            shape.Box({x, Height / 2, z}, {0.24f, Height, 0.3f}, 0.05f);
            shape.Limb(
                {x, Height - 1.1f, z}, {x - side * 0.9f, Height - 0.1f, z}, 0.06f, 0.06f, 6, 1);
            shape.look = {palette::RoadYellow, 0.5f};
            shape.Box({x, 0.7f, z}, {0.3f, 0.9f, 0.36f}, 0.05f);
            shape.look = {palette::Dark, 0.5f};
            for (float y : {0.5f, 0.9f})
                shape.Box({x, y, z}, {0.31f, 0.18f, 0.37f}, 0.05f);
            shape.look = {palette::Platform, 0.85f};
            shape.Box({x, 0.1f, z}, {0.6f, 0.3f, 0.7f}, 0.05f);
        }
    }
    // A driver sees from afar where to go.
    for (int face : {-1, 1}) {
        const float z = face * (HalfLength + 0.2f);
        shape.look = {palette::Navy, 0.4f};
        shape.Box({0, Height + 0.1f, z}, {2 * HalfWidth + 0.7f, 0.8f, 0.08f}, 0.03f);
        shape.look = {palette::Gold, 0.4f};
        for (float y : {-0.33f, 0.53f})
            shape.Box({0, Height + y, z}, {2 * HalfWidth + 0.72f, 0.06f, 0.1f}, 0.02f);
        // Drops and waves.
        for (int i = -4; i <= 4; ++i) {
            if (plain && i % 2) continue;
            shape.look = {i % 2 ? 0x6FB7E8u : palette::Cream, 0.4f};
            const float x = i * 0.62f, y = Height + (i % 2 ? 0.02f : 0.1f);
            shape.Limb(
                {x, y, z + face * 0.05f}, {x, y + 0.2f, z + face * 0.05f}, 0.1f, 0.01f, 8, 2);
        }
    }
    for (int side : {-1, 1}) {
        const float x = side * HalfWidth, pipe = side * (HalfWidth - 0.22f);
        shape.look = {palette::Cream, 0.4f};
        shape.Box({x, Height + 0.2f, 0}, {0.2f, 0.2f, 2 * HalfLength + 0.3f}, 0.05f);
        // What splashes stays inside.
        for (float z : {-HalfLength / 2, HalfLength / 2}) {
            shape.look = {0xDCE9EE, 0.35f};
            shape.Box({x, 1.15f, z}, {0.05f, 1.7f, HalfLength - 0.4f}, 0.02f);
            shape.look = {0x2467B8, 0.35f};
            shape.Box({x, 0.62f, z}, {0.06f, 0.5f, HalfLength - 0.4f}, 0.02f);
        }
        shape.look = {palette::Chrome, 0.3f, 1};
        for (float height : {1.0f, 2.2f, 3.4f}) {
            shape.Limb({pipe, height, -HalfLength}, {pipe, height, HalfLength}, 0.03f, 0.03f, 6, 1);
            for (float z = plain ? 9 : -3; z < 3.1f; z += 1.2f)
                shape.Limb(
                    {pipe, height, z}, {pipe - side * 0.12f, height, z}, 0.035f, 0.015f, 5, 1);
        }
    }
    // Motors hold the brushes: two hang, and one lies across.
    constexpr float Hanging = 1.2f, Lying = -1.4f, Reach = 2.1f;
    shape.look = {palette::Steel, 0.45f};
    shape.Box({0, Height + 0.05f, Hanging}, {2 * HalfWidth, 0.16f, 0.22f}, 0.03f);
    for (int side : {-1, 1}) {
        shape.look = {palette::Steel, 0.45f};
        shape.Limb({side * Reach, 4, Hanging}, {side * Reach, Height, Hanging}, 0.06f, 0.06f, 6, 1);
        shape.Box({side * (Reach + 0.15f), 4.95f, Lying}, {0.1f, 0.8f, 0.24f}, 0.03f);
        shape.look = {palette::Orange, 0.4f};
        shape.Box({side * Reach, Height + 0.3f, Hanging}, {0.4f, 0.36f, 0.4f}, 0.06f);
        shape.Box({side * (Reach + 0.32f), 4.7f, Lying}, {0.26f, 0.34f, 0.34f}, 0.06f);
    }
    return std::move(shape.mesh);
}

MeshData MakeWashBrush() {
    return MakeBrush(
        {.length = 3.7f, .radius = 0.5f, .shaftAbove = 0.3f, .hangs = true, .gap = 0.14f});
}
MeshData MakeTopWashBrush() {
    return MakeBrush(
        {.length = 3.9f, .radius = 0.45f, .shaftAbove = 0.1f, .hangs = false, .gap = 0.14f});
}

MeshData MakeRedLamp() {
    return MakeLamp(0xE0202A);
}
MeshData MakeGreenLamp() {
    return MakeLamp(0x2BC04A);
}
