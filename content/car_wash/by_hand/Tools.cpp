#include "car_wash/by_hand/WaterHose.h"
#include "content/car_wash/by_hand/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/base/Random.h"

namespace {

constexpr uint32_t Yellow = 0xF2B632, Black = 0x1D1E20;
constexpr float Barrel = 0.055f;  // over the hand

// The handle with its trigger, and the sleeve for the other hand.
void AddGun(Shape& shape, uint32_t colour) {
    shape.look = {Black, 0.55f};
    shape.Limb({0, 0.045f, -0.005f}, {0, -0.075f, -0.035f}, 0.017f, 0.019f, 8, 2);
    shape.look = {colour, 0.4f};
    shape.Box({0, Barrel, 0.02f}, {0.042f, 0.05f, 0.17f}, 0.014f);
    shape.look = {Black, 0.5f};
    shape.Box({0, 0.015f, 0.045f}, {0.012f, 0.055f, 0.012f}, 0.004f);
    shape.look = {palette::Chrome, 0.25f, 1};
    shape.Limb({0, -0.08f, -0.037f}, {0, -0.115f, -0.046f}, 0.011f, 0.013f, 8, 1);
    shape.Limb({0, Barrel, 0.1f}, {0, Barrel, 0.46f}, 0.0085f, 0.0085f, 7, 1);
    shape.look = {Black, 0.7f};
    shape.Limb({0, Barrel, 0.27f}, {0, Barrel, 0.41f}, 0.0165f, 0.0165f, 9, 1);
}

}  // namespace

MeshData MakePressureLance() {
    Shape shape;
    AddGun(shape, Yellow);
    shape.look = {palette::Chrome, 0.25f, 1};
    shape.Limb({0, Barrel, 0.44f}, {0, Barrel, 0.62f}, 0.0085f, 0.0085f, 7, 1);
    shape.look = {Yellow, 0.4f};
    shape.Limb({0, Barrel, 0.6f}, LanceNozzle, 0.015f, 0.011f, 8, 1);
    return std::move(shape.mesh);
}

// A bottle of shampoo hangs below its nozzle.
MeshData MakeFoamLance() {
    Shape shape;
    AddGun(shape, 0x2F9FC4);
    shape.look = {0xF4F6F7, 0.35f};
    shape.Limb({0, Barrel, 0.44f}, FoamNozzle, 0.024f, 0.021f, 10, 1);
    const auto hangs = shape.Move(Shifted({0, Barrel - 0.19f, 0.45f}));
    shape.look = {0xEFA7C4, 0.3f};
    shape.Lathe({{0, 0}, {0.042f, 0.004f}, {0.046f, 0.02f}, {0.046f, 0.105f}, {0.03f, 0.135f},
                    {0.02f, 0.145f}},
        14);
    shape.look = {0xF4F6F7, 0.35f};
    shape.Lathe({{0.024f, 0.14f}, {0.024f, 0.175f}, {0, 0.175f}}, 12);
    return std::move(shape.mesh);
}

MeshData MakeSponge() {
    constexpr float3 Size{0.115f, 0.036f, 0.175f};
    Shape shape;
    shape.look = {0xF4C13A, 0.95f};
    shape.Box({0, 0, 0}, Size, 0.014f);
    shape.look = {0xC8912A, 1};
    SeededRandom random(4);
    for (int i = 0; i < 22; ++i) {
        const float3 pore{random.Float(-0.045f, 0.045f), Size.y / 2, random.Float(-0.07f, 0.07f)};
        shape.Ball(pore, float3(random.Float(0.0025f, 0.0055f)) * float3(1, 0.3f, 1), 5);
    }
    return std::move(shape.mesh);
}

// Folded once; its hem hangs over the hand's edge.
MeshData MakeCloth() {
    Shape shape;
    shape.look = {0x3C8FD0, 1};
    const auto folds = [](float u, float v) {
        const float x = (u - 0.5f) * 0.2f, z = (v - 0.5f) * 0.25f;
        const float edge = std::max(std::abs(u - 0.5f), std::abs(v - 0.5f)) * 2;
        return float3(x, 0.006f * std::sin(31 * x + 9 * z) * edge - 0.004f, z);
    };
    shape.Sheet(8, 8, [&](float u, float v) { return folds(v, u) + float3(0, 0.012f, 0); });
    shape.Sheet(8, 8, [&](float u, float v) { return folds(u, v) - float3(0, 0.008f, 0); });
    shape.look = {0x2F73AA, 1};
    for (int side : {-1, 1}) {
        shape.Limb({side * 0.1f, 0, -0.125f}, {side * 0.1f, 0, 0.125f}, 0.009f, 0.009f, 6, 1);
        shape.Limb({-0.1f, 0, side * 0.125f}, {0.1f, 0, side * 0.125f}, 0.009f, 0.009f, 6, 1);
    }
    return std::move(shape.mesh);
}

MeshData MakeHose() {
    constexpr int Sides = 7;
    constexpr float Radius = 0.0095f;
    Shape shape;
    shape.look = {0x3A4A54, 0.5f};
    for (int link = 0; link < WaterHose::Links; ++link) {
        for (int side = 0; side <= Sides; ++side) {
            const float turn = 2 * Pi * float(side) / Sides;
            const float3 out{std::cos(turn), std::sin(turn), 0};
            const uint32_t corner = shape.Vertex({WaterHose::RestOf(link) + out * Radius, out});
            if (link > 0 && side > 0) {
                const uint32_t before = corner - Sides - 1;
                shape.mesh.indices.insert(shape.mesh.indices.end(),
                    {before - 1, before, corner, before - 1, corner, corner - 1});
            }
            shape.mesh.bones.push_back(uint32_t(link));
            shape.mesh.weights.push_back(255);
        }
    }
    return std::move(shape.mesh);
}

MeshData MakeHoseArm() {
    constexpr float Length = WaterHose::ArmLength;
    Shape shape;
    shape.look = {0x2C93AE, 0.4f};
    shape.Limb({0, 0.14f, 0}, {0, -0.04f, 0}, 0.06f, 0.06f, 12, 1);
    shape.look = {palette::Chrome, 0.3f, 1};
    shape.Limb({0, 0, 0}, {0, 0, Length - 0.08f}, 0.024f, 0.02f, 9, 1);
    shape.Limb({0, 0.12f, 0}, {0, 0.01f, Length * 0.55f}, 0.008f, 0.008f, 6, 1);
    shape.look = {Yellow, 0.4f};
    shape.Limb({0, 0, Length - 0.1f}, {0, -0.05f, Length}, 0.026f, 0.02f, 9, 2);
    return std::move(shape.mesh);
}
