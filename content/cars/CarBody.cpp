#include "content/cars/CarBody.h"

#include "content/cars/CarPanels.h"
#include "content/shapes/Palette.h"

namespace {

// A share of a piece, counted from its inner lower corner.
Piece Within(const Piece& piece, float2 from, float2 to) {
    const float wide = piece.to - piece.from, tall = piece.high - piece.low;
    const float low = piece.low + piece.rise * from.x;
    return {piece.from + wide * from.x, piece.from + wide * to.x, low + tall * from.y,
        low + tall * to.y, piece.rise * (to.x - from.x)};
}

void AddBody(const CarPanels& panels, Shape& paint, Shape& glass) {
    AddSkin(panels, paint);
    AddNose(panels, paint);
    AddTail(panels, paint);
    AddFlanks(panels, paint);
    AddRoof(panels, paint);
    AddWindows(panels, paint, glass);
}

void AddLamps(const CarPanels& panels, Shape& shape) {
    const auto lay = [&](End end, const Piece& piece, uint32_t colour, float lift, float corner) {
        shape.look = {.colour = colour, .roughness = 0.15f, .glow = 0.5f};
        for (int side : BothSides)
            panels.Lay(shape, end, side, piece, lift, corner);
    };
    const Piece &head = panels.car.headlamp, &tail = panels.car.taillamp;
    lay(End::Nose, Within(head, {0.1f, 0.2f}, {0.42f, 0.8f}), palette::Headlight, 0.022f, 1);
    lay(End::Nose, Within(head, {0.48f, 0.2f}, {0.76f, 0.8f}), palette::Headlight, 0.022f, 1);
    lay(End::Tail, Within(tail, {0.06f, 0.36f}, {0.94f, 0.94f}), palette::TailLight, 0.018f, 0.5f);
    if (!panels.near) return;
    lay(End::Nose, Within(head, {0.82f, 0.25f}, {0.95f, 0.75f}), palette::SignalLight, 0.02f, 0.8f);
    lay(End::Tail, Within(tail, {0.1f, 0.08f}, {0.5f, 0.28f}), palette::Headlight, 0.018f, 0.5f);
    lay(End::Tail, Within(tail, {0.56f, 0.08f}, {0.92f, 0.28f}), palette::SignalLight, 0.018f,
        0.5f);
}

}  // namespace

MeshData CarBody(const CarShape& car) {
    Shape paint, glass;
    AddBody(CarPanels(car, true), paint, glass);
    return WithParts({}, {&paint, &glass});
}

MeshData CarLamps(const CarShape& car) {
    Shape shape;
    AddLamps(CarPanels(car, true), shape);
    return std::move(shape.mesh);
}

MeshData FarCar(const CarShape& car) {
    const CarPanels panels(car, false);
    Shape paint, glass, lamps;
    AddBody(panels, paint, glass);
    AddLamps(panels, lamps);
    const float radius = car.wheelRadius, out = car.outline.halfWidth(0.4f);
    for (float axle : {car.frontAxle, car.rearAxle})
        for (int side : BothSides) {
            const auto lying = paint.Move(
                Shifted({0, radius, axle}) * Turned(-90.0f * side, {0, 0, 1}));
            paint.look = {.colour = palette::Rubber, .roughness = 0.85f};
            paint.Lathe({{radius, out - 0.2f}, {radius, out - 0.01f}, {radius * 0.7f, out}}, 12);
            paint.look = {.colour = palette::Chrome, .roughness = 0.45f};
            paint.Lathe({{radius * 0.7f, out}, {0.001f, out - 0.03f}}, 10);
        }
    return WithParts({}, {&paint, &glass, &lamps});
}

MeshData CarAxle(const CarShape& car) {
    Shape shape;
    const float radius = car.wheelRadius, out = car.outline.halfWidth(0.4f) - 0.012f;
    const int round = CarPanels(car, true).Parts(21, 0);
    for (int side : BothSides) {
        const auto lying = shape.Move(Turned(-90.0f * side, {0, 0, 1}));
        shape.look = {.colour = palette::Rubber, .roughness = 0.85f};
        shape.Lathe({{0.001f, out - 0.2f}, {radius * 0.94f, out - 0.21f}, {radius, out - 0.19f},
                        {radius, out - 0.03f}, {radius * 0.95f, out},
                        {radius * 0.74f, out + 0.004f}, {radius * 0.7f, out - 0.015f}},
            round);
        shape.look = {.colour = 0x2A2D31, .roughness = 0.6f};
        shape.Lathe({{radius * 0.7f, out - 0.06f}, {0.001f, out - 0.06f}}, round / 2);
        shape.look = {.colour = palette::Chrome, .roughness = 0.25f, .metal = 1};
        shape.Lathe({{radius * 0.725f, out - 0.012f}, {radius * 0.69f, out - 0.004f},
                        {radius * 0.65f, out - 0.05f}},
            round);
        shape.Lathe({{0.055f, out - 0.05f}, {0.05f, out - 0.014f}, {0.001f, out - 0.008f}}, 8);
        const float width = car.spokes > 6 ? 0.026f : 0.05f;
        for (int spoke = 0; spoke < car.spokes; ++spoke) {
            const auto turned = shape.Move(Turned(spoke * 360.0f / car.spokes, {0, 1, 0}));
            shape.Box({0, out - 0.03f, radius * 0.37f}, {width, 0.022f, radius * 0.62f}, 0.008f);
        }
    }
    return std::move(shape.mesh);
}
