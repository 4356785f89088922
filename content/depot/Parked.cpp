#include "content/bodies/Scooter.h"
#include "content/depot/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/base/Random.h"

namespace {

void AddWheel(Shape& shape, float3 centre, float radius, float width) {
    const auto lying = shape.Move(Shifted(centre) * Turned(90, {0, 0, 1}));
    const float half = width / 2;
    shape.look = {palette::Rubber, 0.9f};
    shape.Lathe({{0.001f, -half}, {radius, -half}, {radius, half}, {0.001f, half}}, 9);
}

// Seen from above, over a field: a bonnet, a dark band of glass under a roof, and four wheels.
void AddCar(Shape& shape, uint32_t colour) {
    constexpr float HalfLength = 2.1f, HalfWidth = 0.85f;
    for (float z : {-1.25f, 1.3f}) {
        for (float x : {-0.76f, 0.76f})
            AddWheel(shape, {x, 0.31f, z}, 0.31f, 0.2f);
    }
    shape.look = {colour, 0.25f};
    shape.Box({0, 0.62f, 0}, {2 * HalfWidth, 0.66f, 2 * HalfLength}, 0.16f);

    // Narrower towards the roof.
    constexpr float Sill = 0.93f, Eaves = 1.52f;
    struct Outline {
        float halfWidth, back, front;
    };
    constexpr Outline Low{0.81f, -1.95f, 1.05f}, High{0.66f, -1.7f, 0.35f};
    const auto corner = [](const Outline& outline, float height, int i) {
        return float3(i == 0 || i == 3 ? -outline.halfWidth : outline.halfWidth, height,
            i < 2 ? outline.back : outline.front);
    };
    shape.look = {0x10161C, 0.08f};
    for (int i = 0; i < 4; ++i) {
        const int next = (i + 1) % 4;
        shape.Quad(corner(Low, Sill, next), corner(Low, Sill, i), corner(High, Eaves, i),
            corner(High, Eaves, next));
    }
    shape.look = {colour, 0.25f};
    shape.Box({0, Eaves + 0.02f, (High.back + High.front) / 2},
        {2 * High.halfWidth + 0.04f, 0.1f, High.front - High.back + 0.06f}, 0.045f);
    for (int i = 0; i < 4; ++i)
        shape.Limb(corner(Low, Sill, i), corner(High, Eaves, i), 0.045f, 0.04f, 4, 1);
    const auto lamp = [&](float x, float z, float width, uint32_t light) {
        const float left = x - width / 2, right = x + width / 2;
        shape.look = {light, 0.3f};
        z > 0
            ? shape.Quad({right, 0.63f, z}, {right, 0.78f, z}, {left, 0.78f, z}, {left, 0.63f, z})
            : shape.Quad({left, 0.63f, z}, {left, 0.78f, z}, {right, 0.78f, z}, {right, 0.63f, z});
    };
    for (float x : {-0.5f, 0.5f}) {
        lamp(x, HalfLength + 0.005f, 0.34f, palette::Headlight);
        lamp(x, -HalfLength - 0.005f, 0.26f, palette::TailLight);
    }
}

}  // namespace

MeshData MakeParked() {
    constexpr uint32_t Paints[] = {
        palette::Cream, palette::Red, palette::Steel, palette::Teal, 0xB9BDC0, palette::Navy};
    SeededRandom random(4);
    Shape shape;
    const auto put = [&](float x, float z, float heading) {
        return shape.Move(Shifted({x, 0, z}) * Turned(heading, {0, 1, 0}));
    };
    // All but two or three of their places are taken.
    for (int i = 0; i < 5; ++i) {
        const float x = -12.5f + i * 3;
        if (i != 3) {
            const auto at = put(x, -48.9f, random.Float(-2, 2));
            AddCar(shape, Paints[i]);
        }
        if (i % 2) {
            const auto at = put(x, -41.1f, 180 + random.Float(-2, 2));
            AddCar(shape, Paints[(i + 4) % 6]);
        }
    }
    for (int i = 0; i < 11; ++i) {
        if (i == 7) continue;
        const auto at = put(-56.8f + i * 0.85f, -20.9f, random.Float(-6, 6));
        AddParkedScooter(shape, Paints[random.Int(0, 5)], false);
    }
    return std::move(shape.mesh);
}
