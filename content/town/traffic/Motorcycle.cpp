#include "content/town/traffic/Motorcycle.h"

#include "content/bodies/Scooter.h"
#include "content/shapes/Palette.h"

namespace {

constexpr uint32_t Skin = 0x9A6A48, Trousers = 0x2E3440;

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
    shape.Ball(head + float3(0, 0.01f, 0.05f), {0.13f, 0.085f, 0.12f}, near ? 10 : 6);
}

}  // namespace

MeshData MotorcycleBody(const Motorcycle& motorcycle, bool near) {
    Shape shape;
    AddScooter(shape, motorcycle.paint, near);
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
    const auto add = [&](uint32_t colour, const ScooterLamp& lamp) {
        shape.look = {colour, 0.2f, 0, 1};
        shape.Box(lamp.place, lamp.size + 0.01f, 0.015f);
    };
    switch (which) {
    case MotorcycleLamp::Night: add(palette::Headlight, ScooterHeadlamp); [[fallthrough]];
    case MotorcycleLamp::Brake: add(palette::TailLight, ScooterTailLamp); break;
    default:
        const float side = which == MotorcycleLamp::Left ? -1 : 1;
        for (const float z : {0.47f, -0.85f})
            add(palette::SignalLight, {{side * 0.14f, 0.77f, z}, {0.06f, 0.04f, 0.05f}});
    }
    return std::move(shape.mesh);
}
