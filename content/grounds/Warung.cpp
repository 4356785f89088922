#include "content/buildings/Yard.h"
#include "content/grounds/Country.h"

namespace {

constexpr uint32_t Bamboo = 0xB99B5A, Tarpaulin = 0x2E6FA8;

// Its ridge lies over the cook; the cloth sags between the poles.
void AddStall(Shape& shape) {
    constexpr float Half = 2.9f, Front = 1.9f, Back = -1.7f, High = 2.9f, Low = 2.25f;
    shape.look = {Bamboo, 0.7f};
    for (float x : {-Half, 0.0f, Half}) {
        shape.Limb({x, 0, Front}, {x, Low, Front}, 0.045f, 0.04f, 6, 1);
        shape.Limb({x, 0, Back}, {x, High, Back}, 0.045f, 0.04f, 6, 1);
    }
    constexpr int Stripes = 8;
    for (int i = 0; i < Stripes; ++i) {
        // A bulb hangs below, and by night the cloth is a lantern.
        shape.look = {i % 2 ? palette::Cream : palette::Orange, 0.85f, 0, 0.13f};
        const auto cloth = [&](float u, float v) {
            const float x = Blend(-Half - 0.2f, Half + 0.2f, (i + u) / Stripes);
            const float sag = 0.12f * std::abs(std::sin(x / Half * Pi)) * std::sin(v * Pi);
            return float3(
                x, Blend(High + 0.05f, Low, v) - sag, Blend(Back - 0.3f, Front + 0.7f, v));
        };
        // Seen from above, and from below.
        shape.Sheet(1, 4, [&](float u, float v) { return cloth(1 - u, v); });
        shape.Sheet(1, 4, [&](float u, float v) { return cloth(u, v) - float3(0, 0.02f, 0); });
    }
    shape.look = {Tarpaulin, 0.8f, 0, 0.12f};
    shape.Box({0, 1.25f, Back}, {2 * Half, 2.5f, 0.03f}, 0.005f);
}

void AddCounter(Shape& shape) {
    // A cloth hangs before it, and says what there is to eat.
    shape.look = {palette::Wood, 0.8f, 0, 0.15f};
    shape.Box({0, 0.88f, 0.7f}, {4.6f, 0.06f, 0.7f});
    shape.look = {palette::Cream, 0.9f, 0, 0.12f};
    shape.Box({0, 0.44f, 1.02f}, {4.5f, 0.8f, 0.02f}, 0.004f);
    shape.look = {palette::Red, 0.9f};
    shape.Box({0, 0.72f, 1.035f}, {4.5f, 0.14f, 0.01f}, 0.002f);
    shape.look = {0x3F6B35, 0.9f};
    shape.Box({0, 0.2f, 1.035f}, {4.5f, 0.12f, 0.01f}, 0.002f);
    // Pots, jars of crackers, and bananas.
    shape.look = {0xB8BCC0, 0.3f, 1};
    shape.Lathe({{0.24f, 0.91f}, {0.26f, 1.2f}, {0.2f, 1.24f}, {0, 1.27f}}, 12);
    for (int i = 0; i < 5; ++i) {
        const auto at = shape.Move(Shifted({-1.9f + i * 0.34f, 0.91f, 0.72f}));
        shape.look = {i % 2 ? palette::Red : palette::Gold, 0.6f};
        shape.Lathe({{0.11f, 0.3f}, {0.12f, 0.34f}, {0, 0.36f}}, 8);
        shape.look = {0xE8D9B0, 0.25f};
        shape.Lathe({{0.12f, 0}, {0.13f, 0.26f}, {0.1f, 0.3f}}, 8);
    }
    shape.look = {0xD9B93A, 0.7f};
    for (int i = 0; i < 4; ++i)
        shape.Ball({1.5f + i * 0.13f, 1.6f - i % 2 * 0.16f, 1.5f}, {0.07f, 0.15f, 0.07f}, 6);
    shape.look = {palette::TubeLight, 0.4f, 0, 1};
    shape.Ball({0, 2.05f, 0.6f}, {0.07f, 0.09f, 0.07f}, 8);
}

// A table for lorry drivers and their stools.
void AddTable(Shape& shape, uint32_t stools) {
    shape.look = {palette::Wood, 0.75f};
    shape.Box({0, 0.73f, 0}, {1.9f, 0.05f, 0.75f}, 0.015f);
    for (float x : {-0.8f, 0.8f})
        shape.Box({x, 0.36f, 0}, {0.07f, 0.7f, 0.6f}, 0.01f);
    for (int i = 0; i < 6; ++i) {
        const auto at = shape.Move(Shifted({(i % 3 - 1) * 0.65f, 0, i < 3 ? 0.72f : -0.72f}));
        shape.look = {stools, 0.45f};
        shape.Lathe({{0.19f, 0}, {0.15f, 0.42f}, {0.15f, 0.44f}, {0, 0.44f}}, 8);
    }
}

// The meatball seller's cart.
void AddCart(Shape& shape) {
    shape.look = {palette::Teal, 0.5f};
    shape.Box({0, 0.75f, 0}, {1.5f, 0.6f, 0.75f}, 0.03f);
    shape.look = {palette::Cream, 0.6f};
    shape.Box({0, 1.08f, 0}, {1.56f, 0.06f, 0.8f});
    shape.Box({0, 1.95f, 0}, {1.7f, 0.05f, 1.0f});
    shape.look = {palette::Red, 0.6f};
    shape.Box({0, 1.85f, 0.5f}, {1.7f, 0.2f, 0.02f}, 0.005f);
    for (int corner = 0; corner < 4; ++corner) {
        const float x = corner & 1 ? 0.72f : -0.72f, z = corner & 2 ? 0.35f : -0.35f;
        shape.look = {palette::Cream, 0.6f};
        shape.Box({x, 1.5f, z}, {0.05f, 0.86f, 0.05f}, 0.01f);
    }
    for (int side : {-1, 1}) {
        const auto at = shape.Move(Shifted({0.25f, 0.34f, side * 0.42f}) * Turned(90, {1, 0, 0}));
        shape.look = {palette::Rubber, 0.85f};
        shape.Lathe({{0.26f, -0.03f}, {0.34f, -0.03f}, {0.34f, 0.03f}, {0.26f, 0.03f}}, 14);
        shape.look = {palette::Chrome, 0.4f};
        shape.Lathe({{0.27f, 0.01f}, {0, 0.01f}}, 8);
    }
}

}  // namespace

// Where crews and neighbours eat, as long as there is no office in its place.
MeshData MakeWarung() {
    Shape shape;
    const auto place = shape.Move(Shifted({15, -0.04f, -43}) * Turned(-24, {0, 1, 0}));
    AddStall(shape);
    AddCounter(shape);
    struct Spot {
        float x, z, heading;
        void (*add)(Shape&);
    };
    constexpr Spot Around[] = {
        {-2.2f, 4.6f, 8, [](Shape& at) { AddTable(at, palette::Red); }},
        {1.6f, 5.2f, -12, [](Shape& at) { AddTable(at, Tarpaulin); }},
        {5.6f, 2.4f, 25, AddCart},
    };
    for (const Spot& spot : Around) {
        const auto at = shape.Move(Shifted({spot.x, 0, spot.z}) * Turned(spot.heading, {0, 1, 0}));
        spot.add(shape);
    }
    return std::move(shape.mesh);
}
