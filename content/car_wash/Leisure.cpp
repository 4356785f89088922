#include "content/buildings/Yard.h"
#include "content/car_wash/Pieces.h"
#include "content/grounds/Beds.h"

namespace {

// The court lies around the origin with its net along x.
constexpr float HalfWidth = 5, HalfLength = 10, Wall = 3, Net = 0.9f;
constexpr uint32_t Court = 0x3F7FA6, Around = 0x2C5C7C;

}  // namespace

MeshData MakePadelCourt() {
    constexpr float Line = 0.06f, Service = 6.95f, Top = 0.08f;
    Shape solid;
    solid.look = {Around, 0.8f};
    solid.Box({0, 0.02f, 0}, {2 * HalfWidth + 1.4f, 0.08f, 2 * HalfLength + 1.4f}, 0.03f);
    solid.look = {Court, 0.8f};
    solid.Box({0, 0.04f, 0}, {2 * HalfWidth, 0.08f, 2 * HalfLength}, 0.01f);
    solid.look = {palette::RoadWhite, 0.7f};
    const auto line = [&](float2 from, float2 to) {
        const float2 middle = (from + to) / 2.0f, size = glm::abs(to - from) + Line;
        solid.Box({middle.x, Top, middle.y}, {size.x, 0.015f, size.y}, 0.003f);
    };
    for (float z : {-Service, Service})
        line({-HalfWidth, z}, {HalfWidth, z});
    line({0, -Service}, {0, Service});

    for (int side : {-1, 1}) {
        solid.look = {palette::Steel, 0.45f};
        for (int i = 0; i <= 5; ++i)
            solid.Box({(i / 2.5f - 1) * HalfWidth, Wall / 2, side * HalfLength},
                {0.07f, Wall, 0.07f}, 0.01f);
        solid.Box({0, Wall, side * HalfLength}, {2 * HalfWidth, 0.07f, 0.07f}, 0.01f);
        for (int i = 0; i <= 10; ++i) {
            if (i == 5) continue;  // the way in
            solid.Box({side * HalfWidth, Wall / 2, (i / 5.0f - 1) * HalfLength},
                {0.07f, Wall, 0.07f}, 0.01f);
        }
        for (float y : {1.0f, 2.0f, Wall})
            solid.Box({side * HalfWidth, y, 0}, {0.035f, 0.035f, 2 * HalfLength}, 0.005f);
        solid.Box({side * (HalfWidth - 0.1f), Net / 2, 0}, {0.08f, Net + 0.1f, 0.08f}, 0.01f);
        // A lamp at each corner.
        for (int end : {-1, 1}) {
            const float3 foot{side * (HalfWidth + 0.3f), 0, end * 5.0f};
            solid.look = {palette::Steel, 0.45f};
            solid.Limb(foot, foot + float3(0, 5.6f, 0), 0.07f, 0.05f, 6, 1);
            solid.look = {palette::TubeLight, 0.4f, 0, 1};
            solid.Box(foot + float3(-side * 0.35f, 5.55f, 0), {0.7f, 0.08f, 0.4f}, 0.02f);
        }
    }
    solid.look = {palette::RoadWhite, 0.7f};
    solid.Box({0, Net + 0.04f, 0}, {2 * HalfWidth - 0.2f, 0.07f, 0.04f}, 0.01f);
    return std::move(solid.mesh);
}

// Behind the players, and the net between them.
MeshData MakePadelGlass() {
    Shape glass;
    glass.look = {.colour = 0x27434E, .roughness = 0.06f, .alpha = 0.2f};
    for (int side : {-1, 1})
        glass.Box({0, Wall / 2, side * HalfLength}, {2 * HalfWidth, Wall, 0.03f}, 0.005f);
    glass.look = {.colour = 0x1D1E20, .roughness = 0.8f, .alpha = 0.5f};
    glass.Box({0, Net / 2 + 0.08f, 0}, {2 * HalfWidth - 0.3f, Net - 0.1f, 0.02f}, 0.004f);
    return std::move(glass.mesh);
}

MeshData MakePadelBall() {
    Shape shape;
    shape.look = {0xD9E84A, 0.7f, 0, 0.3f};
    shape.Ball(float3(0), float3(0.09f), 8);
    return std::move(shape.mesh);
}

MeshData MakePadelRacket() {
    Shape shape;
    shape.look = {palette::Dark, 0.8f};
    shape.Limb({0, 0, -0.07f}, {0, 0, 0.12f}, 0.017f, 0.016f, 7, 1);
    for (const float side : {-1.0f, 1.0f})
        shape.Limb({0, 0, 0.11f}, {0, side * 0.08f, 0.22f}, 0.014f, 0.014f, 6, 0);
    const auto head = shape.Move(Shifted({0, 0, 0.32f}) * Turned(90, {0, 0, 1}));
    shape.Lathe({{0.12f, -0.021f}, {0.14f, -0.014f}, {0.14f, 0.014f}, {0.12f, 0.021f}}, 18);
    shape.look = {palette::Orange, 0.5f};
    shape.Lathe({{0.001f, -0.019f}, {0.125f, -0.019f}}, 18);
    shape.Lathe({{0.125f, 0.019f}, {0.001f, 0.019f}}, 18);
    return std::move(shape.mesh);
}

// Water plays in the middle of a round place.
MeshData MakeFountain() {
    constexpr float Basin = 2.1f;
    Shape shape;
    shape.look = {palette::Paving, 0.85f};
    shape.Lathe({{6, -0.02f}, {6, 0.1f}, {0, 0.1f}}, 36);
    shape.look = {0xD9D2C2, 0.6f};
    shape.Lathe({{Basin + 0.3f, 0.1f}, {Basin + 0.34f, 0.5f}, {Basin + 0.2f, 0.56f}, {Basin, 0.54f},
                    {Basin, 0.3f}},
        28);
    shape.look = {0x3F9DB8, 0.05f};
    shape.Lathe({{Basin, 0.42f}, {0, 0.42f}}, 28);
    shape.look = {0xD9D2C2, 0.6f};
    shape.Lathe(
        {{0.3f, 0.3f}, {0.2f, 0.9f}, {0.24f, 1.1f}, {0.95f, 1.3f}, {1, 1.38f}, {0.85f, 1.36f}}, 20);
    shape.look = {0x3F9DB8, 0.05f};
    shape.Lathe({{0.88f, 1.34f}, {0, 1.34f}}, 20);
    for (const float heading : {45.0f, 135.0f, 225.0f, 315.0f}) {
        const auto bench = shape.Move(Turned(heading, {0, 1, 0}) * Shifted({0, 0.1f, -4.9f}));
        AddBench(shape, 2);
    }
    return std::move(shape.mesh);
}

MeshData MakeFountainBeds() {
    Plants plants = Garden();
    AddRing(plants, float3(0), 2.9f, 3);
    for (int i = 0; i < 8; ++i) {
        const float turn = (i + 0.5f) * Pi / 4;
        const float3 at{std::cos(turn) * 6.7f, 0, std::sin(turn) * 6.7f};
        plants.AddFlowers(
            at, {0.95f, 0.6f, 0.95f}, uint32_t(i + 80), i % 2 ? palette::Flowers : 0xF0B93Au);
    }
    return WithParts("", {&plants.leaves, &plants.wood});
}
