#include "content/buses/BusWheels.h"

#include "content/shapes/Palette.h"

namespace {

constexpr float R = WheelRadius;
constexpr Look RimSteel{.colour = palette::Chrome, .roughness = 0.28f, .metal = 1};

// Lathes turn round y, so a wheel is made lying down: up is away from the bus.
mat4 Standing(int side, float outward) {
    return Shifted({side * outward, 0, 0}) * Turned(-90.0f * side, {0, 0, 1});
}

void AddTyre(Shape& shape, float half) {
    shape.look = {.colour = palette::Rubber, .roughness = 0.88f};
    shape.Lathe({{R * 0.56f, -half}, {R * 0.93f, -half}, {R, -half * 0.7f}, {R, half * 0.7f},
                    {R * 0.93f, half}, {R * 0.66f, half * 1.02f}, {R * 0.60f, half * 0.86f}},
        32);
}

void AddNuts(Shape& shape, float radius, float height) {
    shape.look = {.colour = 0x55585D, .roughness = 0.35f, .metal = 1};
    for (int i = 0; i < 10; i++) {
        const auto moved = shape.Move(Turned(i * 36.0f, {0, 1, 0}) * Shifted({0, height, radius}));
        shape.Lathe({{0.017f, 0}, {0.017f, 0.02f}, {0, 0.026f}}, 5);
    }
}

}  // namespace

MeshData FrontWheel(int side) {
    Shape tyre, rim;
    const float half = 0.15f;
    const mat4 place = Standing(side, 0);
    tyre.at = rim.at = place;
    AddTyre(tyre, half);
    rim.look = RimSteel;
    rim.Lathe({{R * 0.62f, half * 0.84f}, {R * 0.585f, half * 0.98f}, {R * 0.55f, half * 0.84f},
                  {R * 0.50f, half * 0.15f}, {R * 0.36f, half * 0.30f}, {R * 0.34f, half * 0.62f},
                  {R * 0.20f, half * 0.66f}, {R * 0.17f, half * 0.95f}, {0, half * 0.97f}},
        32);
    AddNuts(rim, R * 0.27f, half * 0.63f);
    return WithParts(side < 0 ? "Wheel front left" : "Wheel front right", {&tyre, &rim});
}

MeshData RearWheels(int side) {
    Shape tyre, rim;
    const float half = 0.15f;
    for (float outward : {0.0f, -0.32f}) {
        tyre.at = Standing(side, outward);
        AddTyre(tyre, half);
    }
    rim.at = Standing(side, 0);
    rim.look = RimSteel;
    rim.Lathe({{R * 0.62f, half * 0.84f}, {R * 0.585f, half * 0.98f}, {R * 0.55f, half * 0.84f},
                  {R * 0.52f, -half * 0.1f}, {R * 0.34f, -half * 0.25f}, {R * 0.32f, half * 0.2f},
                  {R * 0.24f, half * 0.45f}, {0, half * 0.5f}},
        32);
    AddNuts(rim, R * 0.43f, -half * 0.18f);
    return WithParts(side < 0 ? "Wheel rear left" : "Wheel rear right", {&tyre, &rim});
}

void AddPlainWheels(Shape& shape, const BusShape& bus, float apart, int segments) {
    const auto add = [&](int side, float axle) {
        const auto moved = shape.Move(Shifted({0, R, axle}) * Standing(side, apart / 2));
        shape.look = {.colour = palette::Rubber, .roughness = 0.88f};
        shape.Lathe({{R, -0.15f}, {R, 0.15f}, {R, 0.15f}, {R * 0.6f, 0.15f}}, segments);
        // So flat a mirror would show nothing but dark ground.
        shape.look = {.colour = 0xA6A9AD, .roughness = 0.45f};
        if (segments < 12)
            shape.Lathe({{R * 0.6f, 0.15f}, {0, 0.10f}}, segments);
        else
            shape.Lathe(
                {{R * 0.6f, 0.15f}, {R * 0.5f, 0.03f}, {R * 0.24f, 0.06f}, {0, 0.13f}}, segments);
    };
    for (int side : {-1, 1}) {
        add(side, bus.frontAxle);
        for (float axle : bus.rearAxles)
            add(side, axle);
    }
}
