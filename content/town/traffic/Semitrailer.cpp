#include "content/town/traffic/Semitrailer.h"

namespace semitrailer {
namespace {

constexpr float Floor = 1.2f, Middle = (Front + Back) / 2, Length = Front - Back;
constexpr float TailAt = 0.88f, SignalAt = 0.62f;  // from the middle

void AddLamp(Shape& shape, float x, float lift) {
    shape.Box({x, 0.85f, Back - 0.05f - lift}, {0.24f, 0.12f, 0.03f}, 0.008f);
}

void AddFrame(Shape& shape) {
    shape.look = {palette::Steel, 0.7f};
    for (const int side : {-1, 1}) {
        shape.Box({side * 0.42f, Floor - 0.15f, Middle}, {0.1f, 0.16f, Length}, 0);
        shape.Box({side * 0.42f, 0.85f, -3.35f}, {0.12f, 0.4f, 2.2f}, 0);
        shape.Box({side * Track, 0.62f, Back + 0.1f}, {0.4f, 0.6f, 0.02f}, 0);  // flaps
        // The legs on which it stands without its lorry, and the rails beside the road.
        shape.Box({side * 0.7f, 0.8f, -1.2f}, {0.12f, 0.7f, 0.12f}, 0.01f);
        shape.Box({side * 1.12f, 0.7f, -1.85f}, {0.04f, 0.3f, 0.9f}, 0.01f);
    }
    for (const float axle : Axles)
        shape.Box({0, WheelRadius, axle}, {2 * Track, 0.14f, 0.14f}, 0);
    shape.Box({0, 0.85f, Back + 0.01f}, {2 * HalfWidth - 0.1f, 0.16f, 0.06f}, 0.01f);
    for (const int side : {-1, 1}) {
        shape.look = {0x8E1419, 0.3f};
        AddLamp(shape, side * TailAt, 0);
        shape.look = {0xA86020, 0.3f};
        AddLamp(shape, side * SignalAt, 0);
    }
}

void AddContainer(Shape& shape, uint32_t paint, bool near) {
    constexpr float Height = Top - Floor;
    const uint32_t steel = Mixed(paint, 0x8A4B32, 0.6f);
    shape.look = {steel, 0.65f};
    shape.Box({0, Floor + Height / 2, Middle}, {2 * HalfWidth - 0.08f, Height, Length}, 0.03f);
    if (!near) return;
    for (const int side : {-1, 1}) {
        for (float z = Front - 0.25f; z > Back + 0.2f; z -= 0.36f) {
            shape.look = {Varied(steel, 0.08f), 0.6f};
            shape.Box({side * (HalfWidth - 0.03f), Floor + Height / 2, z},
                {0.05f, Height - 0.3f, 0.17f}, 0.012f);
        }
    }
    shape.look = {Varied(steel, -0.25f), 0.6f};
    for (const float x : {-0.7f, -0.2f, 0.2f, 0.7f})
        shape.Box({x, Floor + Height / 2, Back - 0.03f}, {0.04f, Height - 0.3f, 0.04f}, 0);
}

}  // namespace

MeshData Body(uint32_t paint, Detail detail) {
    Shape shape;
    AddFrame(shape);
    AddContainer(shape, paint, detail == Detail::Near);
    if (detail == Detail::Near) return std::move(shape.mesh);
    for (const float axle : Axles) {  // from near, they turn
        for (const int side : {-1, 1}) {
            const auto at = shape.Move(
                Shifted({side * Track, WheelRadius, axle}) * Turned(-90.0f * side, {0, 0, 1}));
            shape.look = {palette::Rubber, 0.9f};
            shape.Lathe({{WheelRadius, -0.15f}, {WheelRadius, 0.15f}, {0, 0.15f}}, 9);
        }
    }
    return std::move(shape.mesh);
}

MeshData TailLamps(bool brake) {
    Shape shape;
    shape.look = {palette::TailLight, 0.12f, 0, 1};
    for (const int side : {-1, 1})
        AddLamp(shape, side * TailAt, brake ? 0.028f : 0.022f);
    return std::move(shape.mesh);
}

MeshData SignalLamp(int side) {
    Shape shape;
    shape.look = {palette::SignalLight, 0.12f, 0, 1};
    AddLamp(shape, float(side) * SignalAt, 0.022f);
    return std::move(shape.mesh);
}

}  // namespace semitrailer
