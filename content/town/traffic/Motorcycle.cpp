#include "content/town/traffic/Motorcycle.h"

#include "content/shapes/Palette.h"

namespace {

constexpr uint32_t Skin = 0x9A6A48, Trousers = 0x2E3440;

void AddWheels(Shape& shape, bool near) {
    for (const float axle : {MotorcycleAxle, -MotorcycleAxle}) {
        const auto at = shape.Move(Shifted({0, MotorcycleWheel, axle}) * Turned(-90, {0, 0, 1}));
        shape.look = {palette::Rubber, 0.9f};
        const float r = MotorcycleWheel;
        shape.Lathe(
            {{r * 0.72f, -0.045f}, {r, -0.02f}, {r, 0.02f}, {r * 0.72f, 0.045f}}, near ? 14 : 8);
        shape.look = {0x8D9194, 0.4f, 0.4f};
        shape.Lathe(
            {{0, -0.03f}, {r * 0.72f, -0.02f}, {r * 0.72f, 0.02f}, {0, 0.03f}}, near ? 10 : 6);
    }
}

// Somebody who sits there, his hands at that place.
void AddRider(
    Shape& shape, float3 hips, float3 hands, uint32_t jacket, uint32_t helmet, bool near) {
    const int segments = near ? 8 : 5, caps = near ? 2 : 1;
    const float3 neck = hips + float3(0, 0.47f, 0.03f), head = neck + float3(0, 0.2f, 0.03f);
    shape.look = {jacket, 0.85f};
    shape.Limb(
        hips + float3(0, 0.06f, 0), neck - float3(0, 0.08f, 0), 0.15f, 0.165f, segments, caps);
    for (const int side : {-1, 1}) {
        const float3 shoulder = neck + float3(side * 0.17f, -0.06f, 0),
                     hand = hands * float3(side, 1, 1),
                     elbow = (shoulder + hand) / 2.0f + float3(side * 0.07f, -0.08f, -0.02f);
        shape.look = {jacket, 0.85f};
        shape.Limb(shoulder, elbow, 0.06f, 0.05f, segments, caps);
        shape.Limb(elbow, hand, 0.05f, 0.04f, segments, caps);
        shape.look = {Trousers, 0.9f};
        const float3 knee = hips + float3(side * 0.19f, -0.02f, 0.4f),
                     foot = knee + float3(-side * 0.02f, -0.42f, -0.08f);
        shape.Limb(hips + float3(side * 0.09f, 0, 0), knee, 0.085f, 0.065f, segments, caps);
        shape.Limb(knee, foot, 0.06f, 0.045f, segments, caps);
        if (!near) continue;
        shape.look = {Skin, 0.7f};
        shape.Ball(hand, float3(0.045f), 6);
        shape.look = {0x3A2E28, 0.8f};
        shape.Box(foot + float3(0, -0.04f, 0.06f), {0.09f, 0.07f, 0.24f}, 0.02f);
    }
    shape.look = {helmet, 0.2f};
    shape.Ball(head, {0.135f, 0.145f, 0.15f}, near ? 12 : 6);
    shape.look = {0x14181D, 0.08f};
    shape.Box(head + float3(0, 0.005f, 0.075f), {0.2f, 0.1f, 0.14f}, 0.05f);
}

}  // namespace

MeshData MotorcycleBody(const Motorcycle& motorcycle, bool near) {
    Shape shape;
    AddWheels(shape, near);
    const Look paint{motorcycle.paint, 0.25f}, dark{0x1E2125, 0.6f};
    shape.look = dark;
    shape.Limb({0, 0.3f, 0.61f}, {0, 0.92f, 0.4f}, 0.035f, 0.03f, 6, 1);
    shape.Limb({0, 0.38f, -0.1f}, {0.1f, 0.3f, -0.6f}, 0.09f, 0.06f, 6, 1);
    shape.Box({0, 0.37f, 0.12f}, {0.28f, 0.08f, 0.5f}, 0.03f);
    shape.Box({0, 0.82f, -0.32f}, {0.26f, 0.1f, 0.74f}, 0.045f);
    shape.Pipe({{-0.33f, 1.02f, 0.3f}, {0, 0.98f, 0.38f}, {0.33f, 1.02f, 0.3f}}, 0.018f, 5);
    shape.look = paint;
    shape.Box({0, 0.65f, -0.36f}, {0.27f, 0.28f, 0.78f}, 0.09f);
    {
        const auto leaning = shape.Move(Shifted({0, 0.66f, 0.4f}) * Turned(-18, {1, 0, 0}));
        shape.Box({0, 0, 0}, {0.36f, 0.62f, 0.09f}, 0.04f);
    }
    shape.Box({0, 0.96f, 0.41f}, {0.26f, 0.17f, 0.17f}, 0.06f);
    shape.Box({0, 0.56f, 0.64f}, {0.13f, 0.05f, 0.34f}, 0.02f);
    shape.look = {0xDDE3E8, 0.15f};
    shape.Box({0, 0.95f, 0.495f}, {0.15f, 0.09f, 0.02f}, 0.008f);
    shape.look = {0x8E1419, 0.2f};
    shape.Box({0, 0.72f, -0.755f}, {0.17f, 0.07f, 0.02f}, 0.008f);
    if (near) {
        shape.look = {0x111214, 0.5f};
        shape.Box({0, 0.55f, -0.78f}, {0.24f, 0.1f, 0.015f}, 0);
        for (const int side : {-1, 1}) {
            shape.Pipe({{side * 0.24f, 1.02f, 0.32f}, {side * 0.3f, 1.17f, 0.3f}}, 0.008f, 4);
            shape.Box({side * 0.32f, 1.19f, 0.3f}, {0.1f, 0.07f, 0.02f}, 0.008f);
        }
    }

    AddRider(shape, {0, 0.93f, -0.16f}, {0.31f, 1.04f, 0.27f}, motorcycle.jacket, motorcycle.helmet,
        near);
    if (motorcycle.behind == Motorcycle::Passenger)
        AddRider(shape, {0, 0.95f, -0.5f}, {0.15f, 1.12f, -0.2f}, 0x7A5C9A, palette::Cream, near);
    if (motorcycle.behind == Motorcycle::Box) {
        shape.look = {motorcycle.jacket, 0.7f};
        shape.Box({0, 1.13f, -0.62f}, {0.46f, 0.5f, 0.44f}, 0.03f);
        shape.look = {palette::Cream, 0.7f};
        shape.Box({0, 1.16f, -0.845f}, {0.3f, 0.16f, 0.01f}, 0);
    }
    return std::move(shape.mesh);
}

MeshData MotorcycleLamps(MotorcycleLamp which) {
    Shape shape;
    const auto add = [&](uint32_t colour, float3 place, float3 size) {
        shape.look = {colour, 0.2f, 0, 1};
        shape.Box(place, size, 0.008f);
    };
    switch (which) {
    case MotorcycleLamp::Night:
        add(palette::Headlight, {0, 0.95f, 0.5f}, {0.16f, 0.1f, 0.02f});
        [[fallthrough]];
    case MotorcycleLamp::Brake:
        add(palette::TailLight, {0, 0.72f, -0.76f}, {0.18f, 0.08f, 0.02f});
        break;
    default:
        const float side = which == MotorcycleLamp::Left ? -1 : 1;
        for (const float z : {0.45f, -0.75f})
            add(palette::SignalLight, {side * 0.17f, 0.78f, z}, {0.06f, 0.05f, 0.05f});
    }
    return std::move(shape.mesh);
}
