#include "content/car_wash/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

constexpr uint32_t Wall = 0xE8E2D2, Frame = 0xF4F1E8, Desk = 0x9A6238, Water = 0x2E8FD0;
constexpr float Window = 2.75f, Sill = 0.94f, Lintel = 2.72f, HalfWidth = 2.3f, Top = 0.8f;

// Wide and low, with two slim posts that the eye forgets.
void AddWindow(Shape& shape) {
    shape.look = {Wall, 0.9f};
    shape.Box({0, Sill / 2, Window + 0.1f}, {6, Sill, 0.2f}, 0.02f);
    shape.Box({0, (Lintel + 3.4f) / 2, Window + 0.1f}, {6, 3.4f - Lintel, 0.2f}, 0.02f);
    for (int side : {-1, 1}) {
        shape.Box(
            {side * (HalfWidth + 3) / 2, 1.8f, Window + 0.1f}, {3 - HalfWidth, 3.6f, 0.2f}, 0.02f);
        shape.Box({side * 3.0f, 1.8f, 0.8f}, {0.2f, 3.6f, 4}, 0.02f);
    }
    shape.look = {Frame, 0.5f};
    for (float x : {-HalfWidth, -0.78f, 0.78f, HalfWidth})
        shape.Box({x, (Sill + Lintel) / 2, Window}, {0.06f, Lintel - Sill, 0.1f}, 0.012f);
    for (float y : {Sill, Lintel})
        shape.Box({0, y, Window}, {2 * HalfWidth + 0.06f, 0.07f, 0.16f}, 0.012f);
    // Blinds, drawn up.
    shape.look = {0xDCE9EF, 0.8f};
    for (int i = 0; i < 5; ++i)
        shape.Box({0, Lintel - 0.06f - 0.035f * float(i), Window - 0.1f},
            {2 * HalfWidth - 0.1f, 0.012f, 0.07f}, 0.004f);
}

void AddPlant(Shape& shape, float3 at, float size) {
    const auto moved = shape.Move(Shifted(at) * glm::scale(mat4(1), float3(size)));
    shape.look = {0xD9795A, 0.8f};
    shape.Lathe({{0.08f, 0}, {0.11f, 0.15f}, {0.12f, 0.15f}, {0.12f, 0.19f}, {0.1f, 0.19f}}, 14);
    for (int i = 0; i < 11; ++i) {
        const float turn = 2.4f * float(i), lean = 0.05f + 0.014f * float(i);
        shape.look = {i % 3 ? 0x5F8A3Cu : 0x7BA650u, 0.7f};
        const float3 tip(
            std::cos(turn) * lean * 2.2f, 0.52f - 0.02f * float(i), std::sin(turn) * lean * 2.2f);
        shape.Limb(
            {std::cos(turn) * 0.03f, 0.17f, std::sin(turn) * 0.03f}, tip, 0.022f, 0.006f, 6, 1);
    }
}

void AddMug(Shape& shape, float3 at) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {Water, 0.35f};
    shape.Lathe({{0.038f, 0}, {0.042f, 0.095f}, {0.036f, 0.095f}, {0.034f, 0.075f}}, 18);
    shape.look = {0x3A2418, 0.3f};
    shape.Lathe({{0.035f, 0.078f}, {0, 0.078f}}, 18);
    shape.look = {Water, 0.35f};
    shape.Pipe(
        {{0.04f, 0.075f, 0}, {0.07f, 0.07f, 0}, {0.07f, 0.035f, 0}, {0.04f, 0.025f, 0}}, 0.007f, 8);
}

// Open, with the week's earnings on its screen.
void AddLaptop(Shape& shape, float3 at, float turn) {
    const auto moved = shape.Move(Shifted(at) * Turned(turn, {0, 1, 0}));
    shape.look = {0xB9C0C6, 0.35f, 0.6f};
    shape.Box({0, 0.01f, 0}, {0.36f, 0.018f, 0.25f}, 0.005f);
    shape.look = {palette::Steel, 0.6f};
    shape.Box({0, 0.02f, 0.025f}, {0.32f, 0.004f, 0.12f}, 0.001f);
    const auto lid = shape.Move(Shifted({0, 0.02f, 0.125f}) * Turned(16, {1, 0, 0}));
    shape.look = {0xB9C0C6, 0.35f, 0.6f};
    shape.Box({0, 0.12f, 0.006f}, {0.36f, 0.24f, 0.01f}, 0.004f);
    shape.look = {0x123A5E, 0.4f, 0, 0.5f};
    shape.Box({0, 0.122f, -0.001f}, {0.335f, 0.21f, 0.004f}, 0.001f);
    constexpr float Bars[] = {0.05f, 0.07f, 0.06f, 0.1f, 0.09f, 0.14f};
    for (int i = 0; i < 6; ++i) {
        shape.look = {i == 5 ? 0xFFC53Du : 0x3FA9F5u, 0.4f, 0, 0.7f};
        shape.Box({-0.12f + 0.048f * float(i), 0.035f + Bars[i] / 2, -0.004f},
            {0.03f, Bars[i], 0.004f}, 0.001f);
    }
}

// The first car that was ever washed here, the size of a hand.
void AddToyCar(Shape& shape, float3 at, float turn) {
    const auto moved = shape.Move(Shifted(at) * Turned(turn, {0, 1, 0}));
    shape.look = {0xC8402F, 0.2f};
    shape.Box({0, 0.036f, 0}, {0.075f, 0.034f, 0.18f}, 0.012f);
    shape.look = {palette::Dark, 0.15f};
    shape.Box({0, 0.066f, -0.008f}, {0.062f, 0.034f, 0.095f}, 0.013f);
    shape.look = {0xC8402F, 0.2f};
    shape.Box({0, 0.083f, -0.008f}, {0.058f, 0.008f, 0.07f}, 0.003f);
    for (float x : {-0.036f, 0.036f}) {
        for (float z : {-0.055f, 0.055f}) {
            shape.look = {palette::Rubber, 0.9f};
            shape.Limb({x - 0.006f, 0.02f, z}, {x + 0.006f, 0.02f, z}, 0.02f, 0.02f, 14, 1);
        }
    }
    shape.look = {palette::Headlight, 0.3f, 0, 0.4f};
    for (float x : {-0.025f, 0.025f})
        shape.Ball({x, 0.04f, 0.09f}, {0.009f, 0.008f, 0.004f}, 8);
}

void AddBooks(Shape& shape, float3 at) {
    constexpr uint32_t Covers[] = {0x1F5F92, 0xE0A83A, 0x2F7D86};
    for (int i = 0; i < 3; ++i) {
        const auto moved = shape.Move(Shifted(at + float3(0, 0.016f + 0.032f * float(i), 0)) *
                                      Turned(8.0f * float(i), {0, 1, 0}));
        shape.look = {palette::Cream, 0.9f};
        shape.Box({0.004f, 0, 0}, {0.2f, 0.024f, 0.275f}, 0.001f);
        shape.look = {Covers[i], 0.6f};
        for (float y : {-0.014f, 0.014f})
            shape.Box({0, y, 0}, {0.21f, 0.004f, 0.285f}, 0.001f);
        shape.Box({-0.104f, 0, 0}, {0.004f, 0.03f, 0.285f}, 0.001f);
    }
}

// What he began with: a sponge and a bottle.
void AddSponge(Shape& shape, float3 at) {
    const auto moved = shape.Move(Shifted(at) * Turned(-24, {0, 1, 0}));
    shape.look = {0xFFC53D, 0.95f};
    shape.Box({0, 0.026f, 0}, {0.15f, 0.045f, 0.1f}, 0.014f);
    shape.look = {0x3E9E5E, 0.95f};
    shape.Box({0, 0.054f, 0}, {0.15f, 0.014f, 0.1f}, 0.005f);
}

void AddSprayBottle(Shape& shape, float3 at) {
    const auto moved = shape.Move(Shifted(at) * Turned(38, {0, 1, 0}));
    shape.look = {0x57B8EE, 0.15f};
    shape.Lathe(
        {{0.042f, 0}, {0.045f, 0.02f}, {0.045f, 0.13f}, {0.018f, 0.175f}, {0.016f, 0.2f}}, 20);
    shape.look = {Frame, 0.4f};
    shape.Lathe({{0.02f, 0.195f}, {0.02f, 0.22f}, {0, 0.22f}}, 14);
    shape.Box({0.02f, 0.238f, 0}, {0.1f, 0.034f, 0.03f}, 0.01f);
    shape.Limb({0.045f, 0.225f, 0}, {0.055f, 0.175f, 0}, 0.008f, 0.006f, 6, 1);
    shape.look = {Frame, 0.6f};
    shape.Lathe({{0.0455f, 0.04f}, {0.0458f, 0.105f}}, 20);
}

}  // namespace

MeshData MakeWashOffice() {
    Shape shape;
    AddWindow(shape);
    shape.look = {Desk, 0.45f};
    shape.Box({0, Top - 0.02f, 1.98f}, {5.6f, 0.045f, 1.44f}, 0.012f);
    // Fine enough to keep the shade of what stands on it.
    shape.Sheet(48, 150, [](float u, float v) {
        return float3(-2.78f + 5.56f * v, Top + 0.004f, 1.28f + 1.4f * u);
    });
    AddLaptop(shape, {1.12f, Top, 2.14f}, 22);
    AddMug(shape, {0.7f, Top, 2.04f});
    AddToyCar(shape, {0.34f, Top, 2.12f}, 118);
    AddSponge(shape, {-0.06f, Top, 1.98f});
    AddSprayBottle(shape, {-0.2f, Top, 2.2f});
    AddBooks(shape, {1.62f, Top, 2.1f});
    AddPlant(shape, {2.02f, Sill + 0.04f, 2.62f}, 1);
    AddPlant(shape, {-2.05f, Sill + 0.04f, 2.62f}, 0.8f);
    return std::move(shape.mesh);
}
