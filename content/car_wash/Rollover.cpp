#include "content/buildings/WashBrush.h"
#include "content/car_wash/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

constexpr uint32_t Shell = 0xF1F0EA;
constexpr float LegX = GantryLegs.x, LegWidth = 0.6f, Depth = GantryLegs.z;
constexpr float BeamY = 3.22f, BeamHeight = 0.78f;

}  // namespace

// An arch on wheels, wide enough for the brushes to open beside a car.
MeshData MakeGantry() {
    Shape shape;
    for (int side : {-1, 1}) {
        const float x = side * LegX;
        shape.look = {Shell, 0.3f};
        shape.Box({x, 1.62f, 0}, {LegWidth, 2.9f, Depth}, 0.13f);
        shape.look = {palette::Navy, 0.35f};
        shape.Box({x, 0.24f, 0}, {LegWidth + 0.08f, 0.34f, Depth + 0.3f}, 0.07f);
        // The name's colours run down its faces.
        for (int face : {-1, 1}) {
            shape.look = {0x1F8FCB, 0.35f};
            shape.Box({x, 1.5f, face * Depth / 2}, {0.26f, 2.3f, 0.03f}, 0.01f);
            shape.look = {palette::Gold, 0.35f};
            shape.Box({x + side * 0.17f, 1.5f, face * Depth / 2}, {0.04f, 2.3f, 0.035f}, 0.01f);
        }
        // Pipes with their nozzles look at the car.
        const float in = side * (LegX - LegWidth / 2 - 0.05f);
        shape.look = {palette::Chrome, 0.3f, 1};
        for (float z : {-0.62f, 0.62f}) {
            shape.Limb({in, 0.5f, z}, {in, 2.7f, z}, 0.03f, 0.03f, 6, 1);
            for (float y = 0.7f; y < 2.6f; y += 0.45f)
                shape.Limb({in, y, z}, {in - side * 0.08f, y, z}, 0.025f, 0.012f, 5, 1);
        }
    }
    shape.look = {Shell, 0.3f};
    shape.Box({0, BeamY, 0}, {2 * LegX + LegWidth, BeamHeight, Depth + 0.1f}, 0.16f);
    shape.look = {palette::Navy, 0.35f};
    shape.Box({0, BeamY + 0.12f, 0}, {3.9f, 0.36f, Depth + 0.16f}, 0.03f);
    // Air comes out of the slots below, and a blower stands on each side above.
    shape.look = {palette::Dark, 0.6f};
    for (float z : {-0.4f, 0.4f})
        shape.Box({0, BeamY - BeamHeight / 2, z}, {3.4f, 0.05f, 0.12f}, 0.01f);
    for (int side : {-1, 1}) {
        shape.look = {0x1F8FCB, 0.35f};
        shape.Box({side * 1.5f, BeamY + 0.55f, 0}, {0.9f, 0.42f, 0.9f}, 0.1f);
        shape.look = {palette::Dark, 0.7f};
        const auto lying = shape.Move(
            Shifted({side * 1.96f, BeamY + 0.55f, 0}) * Turned(-90.0f * side, {0, 0, 1}));
        shape.Lathe({{0.16f, 0}, {0.16f, 0.03f}, {0, 0.03f}}, 12);
    }
    return std::move(shape.mesh);
}

// One of a row along both faces of the beam.
MeshData MakeLed() {
    Shape shape;
    shape.look = {0x9A9A9A, 0.4f};
    for (int face : {-1, 1})
        shape.Box({0, BeamY - 0.22f, face * (Depth / 2 + 0.07f)}, {0.74f, 0.09f, 0.05f}, 0.02f);
    return std::move(shape.mesh);
}

// Hangs from the beam.
MeshData MakeSideBrush() {
    return MakeBrush({.length = 2.05f, .radius = 0.42f, .shaftAbove = 0.55f, .hangs = true});
}
MeshData MakeTopBrush() {
    const WashBrush brush{.length = 1.9f, .radius = 0.42f, .shaftAbove = 0.1f, .hangs = false};
    MeshData lying;
    lying.Append(MakeBrush(brush), Turned(90, {0, 0, 1}));
    return lying;
}

// They hold the upper brush at both ends, and slide up through the beam.
MeshData MakeBrushArms() {
    Shape shape;
    for (int side : {-1, 1}) {
        shape.look = {palette::Steel, 0.45f};
        shape.Box({side * 1.08f, 0.62f, 0}, {0.08f, 1.4f, 0.2f}, 0.02f);
        shape.look = {0x1F8FCB, 0.35f};
        shape.Box({side * 1.08f, 0, 0}, {0.14f, 0.3f, 0.3f}, 0.04f);
    }
    return std::move(shape.mesh);
}

// Hangs at the far end of the bay, where the driver looks.
MeshData MakeSignalHead() {
    Shape shape;
    shape.look = {palette::Steel, 0.5f};
    shape.Limb({0, 0.4f, 0}, {0, 1.1f, 0}, 0.04f, 0.04f, 6, 1);
    shape.look = {palette::Dark, 0.5f};
    shape.Box({0, 0, 0}, {0.52f, 0.98f, 0.18f}, 0.05f);
    return std::move(shape.mesh);
}
// Red or green by itself, so that the sun does not wash it out.
MeshData MakeSignalLamp(uint32_t colour) {
    Shape shape;
    shape.look = {colour, 0.3f};
    const auto out = shape.Move(Turned(-90, {1, 0, 0}));
    shape.Lathe({{0.18f, 0}, {0.17f, 0.04f}, {0.1f, 0.07f}, {0, 0.08f}}, 16);
    return std::move(shape.mesh);
}
MeshData MakeStopLamp() {
    return MakeSignalLamp(0xE0202A);
}
MeshData MakeGoLamp() {
    return MakeSignalLamp(0x2BC04A);
}
