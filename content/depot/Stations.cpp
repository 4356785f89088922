#include "bus_company/depot/yard/DepotYard.h"
#include "content/depot/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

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
    Shape shape;
    for (float z : {-HalfLength, 0.0f, HalfLength}) {
        shape.look = {palette::Teal, 0.35f};
        shape.Box({0, Height, z}, {2 * HalfWidth + 0.5f, 0.45f, 0.55f}, 0.06f);
        for (int side : {-1, 1})
            shape.Box({side * HalfWidth, Height / 2, z}, {0.34f, Height, 0.5f}, 0.06f);
        shape.look = {palette::Platform, 0.85f};
        for (int side : {-1, 1})
            shape.Box({side * HalfWidth, 0.1f, z}, {0.7f, 0.3f, 0.9f}, 0.05f);
    }
    for (int side : {-1, 1}) {
        const float x = side * HalfWidth, pipe = side * (HalfWidth - 0.25f);
        shape.look = {palette::Cream, 0.4f};
        shape.Box({x, Height + 0.2f, 0}, {0.3f, 0.3f, 2 * HalfLength + 0.6f}, 0.05f);
        shape.look = {palette::Chrome, 0.3f, 1};
        for (float height : {1.0f, 2.2f, 3.4f})
            shape.Limb({pipe, height, -HalfLength}, {pipe, height, HalfLength}, 0.03f, 0.03f, 6, 1);
    }
    return std::move(shape.mesh);
}

MeshData MakeWashBrush() {
    constexpr float Length = 4, Radius = 0.5f;
    Shape shape;
    shape.look = {palette::Chrome, 0.3f, 1};
    shape.Limb({0, -Length / 2 - 0.2f, 0}, {0, Length / 2 + 0.2f, 0}, 0.05f, 0.05f, 8, 1);
    const size_t shaft = shape.mesh.positions.size();
    // Tufts of two blues wind round it.
    shape.look = {.roughness = 0.9f};
    shape.Sheet(20, 24, [&](float u, float v) {
        const float turn = -2 * Pi * u, tuft = Radius * (0.9f + 0.1f * std::sin(turn * 5 + v * 30));
        return float3(tuft * std::cos(turn), (v - 0.5f) * Length, tuft * std::sin(turn));
    });
    for (size_t i = shaft; i < shape.mesh.positions.size(); ++i) {
        const float3 place = shape.mesh.positions[i];
        const float wind = std::atan2(place.z, place.x) + place.y * 2;
        shape.mesh.colours[i] = ColourBytes(std::sin(wind * 2) > 0 ? 0x2F6FB0 : 0x4E93CC);
    }
    return std::move(shape.mesh);
}

MeshData MakeRedLamp() {
    return MakeLamp(0xE0202A);
}
MeshData MakeGreenLamp() {
    return MakeLamp(0x2BC04A);
}
