#include "content/garage/chassis/ChassisParts.h"

namespace {

void AddPulleys(Shape& shape, float z) {
    constexpr float2 Places[] = {{0, 0}, {0.02f, 0.25f}, {0.24f, 0.18f}, {-0.20f, 0.10f}};
    constexpr float Radii[] = {0.105f, 0.075f, 0.045f, 0.055f};
    shape.look = looks::BareSteel;
    for (int i = 0; i < 4; i++) {
        const float3 at{Places[i], z};
        AddTurned(shape, at, at + float3(0, 0, 1),
            {{Radii[i], 0}, {Radii[i] * 0.9f, 0.025f}, {Radii[i], 0.05f}, {Radii[i], 0.05f},
                {Radii[i] * 0.5f, 0.035f}, {0.02f, 0.05f}, {0, 0.05f}},
            18);
    }
    // The belt runs over their outsides.
    shape.look = {.colour = 0x141517, .roughness = 0.7f};
    constexpr int Round[] = {0, 2, 1, 3, 0};
    for (int i = 0; i < 4; i++) {
        const int a = Round[i], b = Round[i + 1];
        const float2 along = glm::normalize(Places[b] - Places[a]), out{along.y, -along.x};
        const float2 from = Places[a] + out * Radii[a], to = Places[b] + out * Radii[b];
        AddTube(shape, {from, z + 0.025f}, {to, z + 0.025f}, {0.032f, 0.006f});
    }
}

void AddTurbo(Shape& shape, float3 at) {
    // Two snails on one shaft: the hot one drives, the cool one blows.
    for (int side : {-1, 1}) {
        shape.look = side < 0 ? looks::HotIron : looks::Aluminium;
        const float3 middle = at + float3(0, 0, side * 0.09f);
        for (int i = 0; i < 9; i++) {
            const float turn = i * 0.72f, next = turn + 0.72f;
            const float thick = 0.028f + i * 0.0035f;
            const auto place = [&](float t) {
                return middle + float3(std::sin(t), std::cos(t), 0) * 0.075f;
            };
            shape.Limb(place(turn), place(next), thick, thick + 0.0035f, 8, 1);
        }
        AddCan(shape, middle, middle + float3(0, 0, side * 0.09f), 0.048f, 12);
    }
    shape.look = looks::CastIron;
    AddCan(shape, at - float3(0, 0, 0.07f), at + float3(0, 0, 0.07f), 0.045f, 12);
}

void AddFilters(Shape& shape, float3 at, int count) {
    constexpr uint32_t Colours[] = {0xE9E6DC, 0x2F5F86, 0xE0A83A};
    for (int i = 0; i < count; i++) {
        const float3 place = at - float3(0, 0, i * 0.125f);
        shape.look = looks::Aluminium;
        shape.Box(place + float3(0, 0.02f, 0), {0.11f, 0.05f, 0.11f}, 0.012f);
        shape.look = {.colour = Colours[i % 3], .roughness = 0.35f};
        AddCan(shape, place - float3(0, 0.2f, 0), place, 0.05f, 14, 0.015f);
    }
}

}  // namespace

void AddSix(Shape& shape, uint32_t paint, uint32_t cover) {
    constexpr float Bore = 0.158f;
    const Look painted{.colour = paint, .roughness = 0.45f};
    const auto cylinder = [](int i) { return (2.5f - i) * Bore; };

    shape.look = painted;
    shape.Box({0, 0.08f, 0}, {0.36f, 0.44f, 1.0f}, 0.03f);
    shape.Box({0, 0.05f, 0.53f}, {0.40f, 0.50f, 0.08f}, 0.02f);  // timing gears
    for (int i = 0; i < 7; i++) {
        for (int side : {-1, 1})
            shape.Box({side * 0.185f, 0.07f, (3 - i) * Bore}, {0.03f, 0.36f, 0.028f}, 0.01f);
    }
    shape.Box({0, 0.37f, 0}, {0.30f, 0.15f, 0.98f}, 0.015f);  // head
    shape.look = {.colour = 0x25282C, .roughness = 0.5f};
    shape.Box({0, -0.20f, 0.05f}, {0.26f, 0.14f, 0.9f}, 0.04f);  // sump, deepest at the flywheel
    shape.Box({0, -0.27f, -0.22f}, {0.25f, 0.16f, 0.36f}, 0.05f);

    shape.look = {.colour = cover, .roughness = 0.3f};
    shape.Box({0.01f, 0.50f, 0}, {0.22f, 0.12f, 0.96f}, 0.045f);
    for (int i = 0; i < 6; i++)
        shape.Box({0.01f, 0.563f, cylinder(i)}, {0.17f, 0.012f, 0.10f}, 0.005f);
    shape.look = looks::BareSteel;
    for (int i = 0; i < 7; i++) {
        for (int side : {-1, 1})
            AddBolt(shape, {0.01f + side * 0.135f, 0.445f, (3 - i) * 0.155f}, {0, 1, 0}, 0.011f);
    }
    shape.look = {.colour = 0xE8B43C, .roughness = 0.4f};
    AddCan(shape, {0.01f, 0.55f, 0.41f}, {0.01f, 0.595f, 0.41f}, 0.032f, 10);  // oil

    // Hot on the left: six pipes, one collector, the turbocharger above it.
    shape.look = looks::HotIron;
    for (int i = 0; i < 6; i++) {
        const float z = cylinder(i);
        AddHose(shape, {{-0.14f, 0.37f, z}, {-0.21f, 0.37f, z}, {-0.25f, 0.33f, z * 0.94f}}, 0.026f,
            8, 3);
    }
    shape.Limb({-0.26f, 0.32f, 0.40f}, {-0.26f, 0.32f, -0.40f}, 0.042f, 0.042f, 10, 2);
    AddTurbo(shape, {-0.29f, 0.50f, -0.05f});

    // Cool on the right: air, fuel and electricity.
    shape.look = looks::Aluminium;
    shape.Box({0.21f, 0.40f, 0}, {0.12f, 0.11f, 0.88f}, 0.035f);
    shape.Box({0.235f, 0.10f, 0.26f}, {0.11f, 0.17f, 0.30f}, 0.02f);  // injection pump
    shape.look = looks::Zinc;
    for (int i = 0; i < 6; i++) {
        const float from = 0.37f - i * 0.045f;
        AddHose(shape,
            {{0.25f, 0.19f, from}, {0.30f, 0.27f, from}, {0.285f, 0.49f, cylinder(i)},
                {0.10f, 0.50f, cylinder(i)}},
            0.006f, 5, 4);
    }
    AddFilters(shape, {0.27f, 0.24f, -0.02f}, 3);
    shape.look = looks::Aluminium;
    AddCan(shape, {0.25f, 0.18f, 0.42f}, {0.25f, 0.18f, 0.57f}, 0.075f, 16);  // alternator
    shape.look = looks::BlackPaint;
    AddCan(shape, {0.22f, -0.08f, -0.50f}, {0.22f, -0.08f, -0.22f}, 0.055f, 12);  // starter
    AddCan(shape, {0.26f, -0.02f, -0.50f}, {0.26f, -0.02f, -0.34f}, 0.026f, 10);

    AddPulleys(shape, 0.58f);
    shape.look = painted;
    AddTurned(shape, {0, 0, -0.5f}, {0, 0, -1},
        {{0.20f, 0}, {0.27f, 0.04f}, {0.28f, 0.12f}, {0.28f, 0.16f}, {0.28f, 0.16f}, {0, 0.16f}},
        24);
}

void AddV8(Shape& shape, uint32_t paint, uint32_t cover) {
    constexpr float Bore = 0.19f, Lean = 45;
    const Look painted{.colour = paint, .roughness = 0.45f};
    shape.look = painted;
    shape.Box({0, 0.0f, 0}, {0.40f, 0.34f, 0.82f}, 0.04f);
    shape.Box({0, 0.06f, 0.44f}, {0.52f, 0.46f, 0.08f}, 0.03f);
    shape.look = {.colour = 0x25282C, .roughness = 0.5f};
    shape.Box({0, -0.22f, 0}, {0.30f, 0.18f, 0.78f}, 0.05f);

    for (int side : {-1, 1}) {
        const auto bank = shape.Move(Turned(-side * Lean, {0, 0, 1}));
        shape.look = painted;
        shape.Box({0, 0.27f, 0}, {0.27f, 0.26f, 0.80f}, 0.02f);
        for (int i = 0; i < 4; i++) {
            const float z = (1.5f - i) * Bore;
            shape.look = painted;
            shape.Box({0, 0.43f, z}, {0.26f, 0.09f, Bore - 0.015f}, 0.015f);
            shape.look = {.colour = cover, .roughness = 0.28f};
            shape.Box({0, 0.51f, z}, {0.20f, 0.09f, Bore - 0.035f}, 0.035f);
            shape.look = looks::BareSteel;
            AddBolt(shape, {0, 0.555f, z + 0.03f}, {0, 1, 0}, 0.014f);
            AddBolt(shape, {0, 0.555f, z - 0.03f}, {0, 1, 0}, 0.014f);
            shape.look = looks::HotIron;
            AddHose(shape,
                {{side * 0.12f, 0.42f, z}, {side * 0.20f, 0.41f, z},
                    {side * 0.235f, 0.34f, z - 0.05f}},
                0.028f, 8, 3);
        }
        shape.look = looks::HotIron;
        shape.Limb(
            {side * 0.24f, 0.33f, 0.26f}, {side * 0.24f, 0.33f, -0.42f}, 0.045f, 0.05f, 10, 2);
    }
    // In the valley between the banks: the air box with its eight arms.
    shape.look = looks::Aluminium;
    shape.Box({0, 0.44f, 0}, {0.16f, 0.11f, 0.74f}, 0.04f);
    for (int i = 0; i < 8; i++) {
        const float side = i % 2 ? 1 : -1, z = (1.5f - i / 2) * Bore;
        AddHose(shape,
            {{side * 0.06f, 0.45f, z}, {side * 0.15f, 0.43f, z}, {side * 0.20f, 0.36f, z}}, 0.028f,
            8, 3);
    }
    shape.look = {.colour = 0x15171A, .roughness = 0.5f};
    AddHose(shape,
        {{0, 0.44f, 0.34f}, {0, 0.46f, 0.5f}, {-0.2f, 0.44f, 0.56f}, {-0.42f, 0.36f, 0.5f}}, 0.05f,
        12, 5);
    AddTurbo(shape, {0, 0.52f, -0.48f});
    AddFilters(shape, {0.33f, 0.08f, 0.30f}, 3);
    shape.look = looks::Aluminium;
    AddCan(shape, {0.27f, 0.16f, 0.36f}, {0.27f, 0.16f, 0.50f}, 0.075f, 16);
    AddPulleys(shape, 0.49f);
    shape.look = painted;
    AddTurned(shape, {0, 0, -0.40f}, {0, 0, -1},
        {{0.22f, 0}, {0.29f, 0.04f}, {0.30f, 0.12f}, {0.30f, 0.16f}, {0.30f, 0.16f}, {0, 0.16f}},
        24);
}
