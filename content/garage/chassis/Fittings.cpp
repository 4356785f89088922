#include "content/garage/chassis/ChassisParts.h"

namespace {

// Domed, under its strap, with a valve at the lowest point.
void AddAirTank(Shape& shape, float3 middle, float length) {
    constexpr float R = 0.135f;
    shape.look = {.colour = 0x1F4E7E, .roughness = 0.35f};
    AddTurned(shape, middle - float3(0, 0, length / 2), middle + float3(0, 0, 1),
        {{0, 0}, {R * 0.6f, 0.02f}, {R * 0.92f, 0.06f}, {R, 0.10f}, {R, length - 0.10f},
            {R * 0.92f, length - 0.06f}, {R * 0.6f, length - 0.02f}, {0, length}},
        20);
    shape.look = looks::BareSteel;
    for (float z : {-0.28f, 0.28f})
        AddCan(shape, middle + float3(0, 0, z * length - 0.018f),
            middle + float3(0, 0, z * length + 0.018f), R + 0.004f, 20, 0.001f);
    shape.look = looks::Zinc;
    AddCan(shape, middle - float3(0, R + 0.03f, 0), middle - float3(0, R - 0.01f, 0), 0.012f, 8);
}

void AddFuelTank(Shape& shape, float3 middle, int litres) {
    const float length = litres * 0.001f / (0.58f * 0.52f) + 0.04f;
    shape.look = looks::Aluminium;
    shape.Box(middle, {0.58f, 0.52f, length}, 0.07f);
    shape.look = looks::BlackPaint;
    for (float z : {-0.30f, 0.30f}) {
        shape.Box(middle + float3(0, 0, z * length), {0.60f, 0.54f, 0.045f}, 0.07f);
    }
    const float side = middle.x < 0 ? -1 : 1;
    shape.look = {.colour = 0x2F5F86, .roughness = 0.4f};
    AddCan(shape, middle + float3(side * 0.25f, 0.15f, length * 0.38f),
        middle + float3(side * 0.35f, 0.17f, length * 0.38f), 0.055f, 16);
}

void AddBatteries(Shape& shape, float3 middle) {
    shape.look = looks::BlackPaint;
    shape.Box(middle - float3(0, 0.14f, 0), {0.58f, 0.03f, 0.62f}, 0.008f);
    for (float z : {-0.15f, 0.15f}) {
        const float3 at = middle + float3(0, 0, z);
        shape.look = {.colour = 0x2A2D31, .roughness = 0.45f};
        shape.Box(at, {0.50f, 0.22f, 0.26f}, 0.015f);
        shape.look = {.colour = 0x9A2A2A, .roughness = 0.45f};
        shape.Box(at + float3(0, 0.12f, 0), {0.50f, 0.03f, 0.26f}, 0.01f);
        shape.look = looks::BareSteel;
        for (float x : {-0.19f, 0.19f})
            AddCan(shape, at + float3(x, 0.13f, 0.07f), at + float3(x, 0.165f, 0.07f), 0.016f, 10);
    }
    shape.look = {.colour = 0xB3262D, .roughness = 0.5f};
    AddHose(shape,
        {middle + float3(0.19f, 0.16f, -0.08f), middle + float3(0.22f, 0.24f, 0),
            middle + float3(0.19f, 0.16f, 0.22f)},
        0.013f);
}

// Beside a rear engine, looking outwards; before a front engine, looking ahead.
void AddCooler(Shape& shape, float width) {
    constexpr float High = 0.66f;
    shape.look = {.colour = 0x0F1012, .roughness = 0.8f};
    shape.Box({0, 0, 0}, {width, High, 0.07f}, 0.01f);
    shape.look = {.colour = 0x5A5F63, .roughness = 0.5f, .metal = 0.7f};
    const int lines = static_cast<int>(High / 0.034f);
    for (int i = 0; i < lines; i++)
        shape.Box({0, (i + 0.5f) * High / lines - High / 2, 0.036f},
            {width - 0.04f, 0.012f, 0.012f}, 0.003f);
    shape.look = looks::Aluminium;
    for (int side : {-1, 1})
        shape.Box({side * (width / 2 + 0.03f), 0, 0}, {0.07f, High + 0.04f, 0.10f}, 0.02f);
    shape.look = looks::BlackPaint;  // the fan and its ring, on the inner side
    AddTurned(shape, {0, 0, -0.04f}, {0, 0, -1},
        {{High * 0.46f, 0}, {High * 0.44f, 0.10f}, {High * 0.42f, 0.10f}, {High * 0.42f, 0}}, 28);
    shape.look = {.colour = 0xD8852A, .roughness = 0.5f};
    for (int i = 0; i < 9; i++) {
        const auto blade = shape.Move(Shifted({0, 0, -0.09f}) * Turned(i * 40.0f, {0, 0, 1}) *
                                      Shifted({0, High * 0.23f, 0}) * Turned(32, {0, 1, 0}));
        shape.Box({0, 0, 0}, {0.09f, High * 0.32f, 0.008f}, 0.003f);
    }
    shape.look = looks::BlackPaint;
    AddCan(shape, {0, 0, -0.05f}, {0, 0, -0.14f}, 0.075f, 14);
}

void AddRearEngineRoom(Shape& shape, const ChassisShape& chassis) {
    const float engine = chassis.back + 0.76f;
    {
        const auto at = shape.Move(Shifted({-1.05f, 0.86f, engine}) * Turned(-90, {0, 1, 0}));
        AddCooler(shape, 0.86f);
    }
    shape.look = {.colour = 0x15171A, .roughness = 0.55f};
    for (float up : {0.22f, -0.20f})  // water, there and back
        AddHose(shape,
            {{-0.94f, 0.86f + up, engine - 0.3f}, {-0.72f, 0.88f + up, engine - 0.42f},
                {-0.42f, 0.86f + up * 0.7f, engine - 0.62f},
                {-0.1f, 0.84f + up * 0.5f, engine - 0.58f}},
            0.036f, 10, 5);

    // Air comes in on the other side, through a filter as large as a drum.
    shape.look = looks::BlackPaint;
    AddCan(
        shape, {0.86f, 0.98f, engine + 0.42f}, {0.86f, 0.98f, engine - 0.24f}, 0.165f, 24, 0.03f);
    shape.look = {.colour = 0xE8B43C, .roughness = 0.5f};
    AddCan(
        shape, {0.86f, 0.98f, engine + 0.10f}, {0.86f, 0.98f, engine + 0.12f}, 0.169f, 24, 0.002f);
    shape.look = {.colour = 0x15171A, .roughness = 0.55f};
    AddHose(shape,
        {{0.86f, 0.98f, engine - 0.22f}, {0.84f, 1.02f, engine - 0.40f},
            {0.60f, 1.16f, engine - 0.36f}, {0.34f, 1.20f, engine + 0.0f}},
        0.055f, 12, 6);

    // The silencer lies across the tail, in a bright shield.
    shape.look = {.colour = 0xB9BDC0, .roughness = 0.32f, .metal = 1};
    AddCan(shape, {0.58f, 0.46f, engine - 0.30f}, {0.58f, 0.46f, engine + 0.52f}, 0.17f, 24, 0.03f);
    shape.look = looks::HotIron;
    AddHose(shape,
        {{0.28f, 1.06f, engine + 0.10f}, {0.44f, 0.98f, engine + 0.22f},
            {0.56f, 0.74f, engine + 0.20f}, {0.58f, 0.60f, engine + 0.14f}},
        0.05f, 10, 5);
    AddHose(shape,
        {{0.58f, 0.44f, engine - 0.28f}, {0.60f, 0.42f, engine - 0.46f},
            {0.66f, 0.38f, engine - 0.62f}, {0.66f, 0.36f, engine - 0.80f}},
        0.052f, 12, 5);
}

void AddFrontEngineRoom(Shape& shape, const ChassisShape& chassis) {
    {
        const auto at = shape.Move(Shifted({0, 0.86f, chassis.front - 0.14f}));
        AddCooler(shape, 0.80f);
    }
    shape.look = {.colour = 0x15171A, .roughness = 0.55f};
    AddHose(shape,
        {{0.25f, 1.13f, chassis.front - 0.18f}, {0.20f, 1.18f, chassis.front - 0.36f},
            {0.08f, 1.08f, chassis.front - 0.66f}},
        0.035f, 10, 5);
    shape.look = looks::BlackPaint;
    AddCan(shape, {-0.66f, 1.04f, chassis.front - 0.80f}, {-0.66f, 1.04f, chassis.front - 0.28f},
        0.15f, 22, 0.03f);
    shape.look = {.colour = 0x15171A, .roughness = 0.55f};
    AddHose(shape,
        {{-0.66f, 1.04f, chassis.front - 0.78f}, {-0.64f, 1.08f, chassis.front - 0.96f},
            {-0.46f, 1.17f, chassis.front - 1.10f}, {-0.30f, 1.17f, chassis.front - 1.24f}},
        0.045f, 12, 5);

    // The exhaust runs along the frame, with the silencer half way.
    const float x = -0.66f;
    shape.look = looks::HotIron;
    AddHose(shape,
        {{-0.30f, 1.10f, chassis.front - 1.46f}, {-0.34f, 0.86f, chassis.front - 1.7f},
            {-0.62f, 0.62f, chassis.front - 1.95f}, {x, 0.60f, 1.5f}},
        0.045f, 10, 5);
    shape.look = {.colour = 0x9A9488, .roughness = 0.45f, .metal = 0.8f};
    AddCan(shape, {x, 0.58f, 1.5f}, {x, 0.58f, 0.5f}, 0.14f, 22, 0.03f);
    shape.look = looks::HotIron;
    AddHose(shape,
        {{x, 0.58f, 0.52f}, {x, 0.58f, -1.9f}, {-0.58f, 0.82f, -2.6f}, {-0.56f, 0.84f, -3.6f},
            {x, 0.56f, -4.4f}, {x, 0.52f, chassis.back + 0.1f}},
        0.042f, 10, 6);
}

// Air in five colours and electricity in an orange sleeve, clipped to the rail from end to end.
void AddLines(Shape& shape, const ChassisShape& chassis) {
    constexpr uint32_t Colours[] = {0x1F4E9E, 0xB3262D, 0x17181A, 0xE0A83A, 0x2E7D4F};
    const float front = chassis.front - 0.5f, back = chassis.back + 1.0f;
    const auto lay = [&](float x, float down, float sway) {
        std::vector<float3> path;
        for (int i = 0; i <= 14; i++) {
            const float z = std::lerp(front, back, i / 14.0f);
            path.push_back({x + 0.008f * std::sin(i * 1.9f + sway),
                RailTop(chassis, z) - down + 0.006f * std::sin(i * 2.7f + sway), z});
        }
        return path;
    };
    for (int i = 0; i < 5; i++) {
        shape.look = {.colour = Colours[i], .roughness = 0.4f};
        AddHose(shape, lay(RailX - 0.02f, 0.06f + i * 0.026f, i * 1.3f), 0.009f, 5, 3);
    }
    shape.look = {.colour = 0xD8722A, .roughness = 0.6f};
    AddHose(shape, lay(-RailX + 0.01f, 0.08f, 0), 0.021f, 8, 3);
    shape.look = {.colour = 0x1B1D20, .roughness = 0.6f};
    AddHose(shape, lay(-RailX + 0.01f, 0.14f, 2), 0.015f, 7, 3);
    shape.look = looks::Zinc;
    for (float z = front - 0.3f; z > back; z -= 0.62f) {
        for (int side : {-1, 1})
            shape.Box({side * (RailX - 0.015f), RailTop(chassis, z) - 0.11f, z},
                {0.055f, 0.15f, 0.022f}, 0.006f);
    }
    // Where a line leaves for a brake, it hangs in a loop.
    const float tag = chassis.tagAxle != 0 ? chassis.tagAxle : chassis.drivenAxle;
    for (float axle : {chassis.frontAxle, chassis.drivenAxle, tag}) {
        for (int side : {-1, 1}) {
            shape.look = {.colour = 0x17181A, .roughness = 0.6f};
            AddHose(shape,
                {{side * RailX, RailTop(chassis, axle) - 0.2f, axle - 0.14f},
                    {side * 0.52f, 0.50f, axle - 0.05f}, {side * 0.60f, 0.58f, axle + 0.12f},
                    {side * 0.62f, 0.62f, axle + 0.2f}},
                0.011f, 6, 5);
        }
    }
}

}  // namespace

// What the factory glues and rivets on: the type plate, reflectors, and warnings where it gets hot.
void AddPlates(Shape& shape, const ChassisShape& chassis) {
    const bool cage = chassis.frame == Frame::SpaceFrame;
    const float out = RailX + 0.05f;
    const auto plate = [&](int side, float z, float down, float2 size, uint32_t colour,
                           float glow = 0) {
        shape.look = {.colour = colour, .roughness = 0.4f, .glow = glow};
        shape.Box({side * out, RailTop(chassis, z) - down, z}, {0.006f, size.y, size.x}, 0.002f);
    };
    for (int side : {-1, 1}) {
        plate(side, chassis.drivenAxle + 1.35f, 0.13f, {0.30f, 0.10f}, 0xE9E6DC);
        plate(side, chassis.drivenAxle + 1.35f, 0.13f, {0.26f, 0.025f}, 0x24405F);
        plate(side, chassis.back + 0.55f, 0.12f, {0.12f, 0.12f}, 0xE8B43C);
        plate(side, chassis.back + 0.22f, 0.12f, {0.14f, 0.06f}, palette::Orange, 0.4f);
        if (!cage) plate(side, chassis.front - 0.35f, 0.12f, {0.22f, 0.08f}, 0xC9CCD0);
    }
    shape.look = {.colour = palette::TailLight, .roughness = 0.2f, .glow = 0.6f};
    for (float x : {-0.36f, 0.36f})
        shape.Box({x, RailTop(chassis, chassis.back) - 0.13f, chassis.back + 0.015f},
            {0.12f, 0.08f, 0.03f}, 0.01f);
}

// Only where no engine fills the tail.
void AddSpareWheel(Shape& shape, const ChassisShape& chassis) {
    const float3 hub{0, 0.78f, chassis.back + 1.15f};
    shape.look = looks::SoftRubber;
    AddTurned(shape, hub - float3(0, 0.14f, 0), hub + float3(0, 1, 0),
        {{0.28f, 0}, {0.36f, 0}, {0.385f, 0.04f}, {0.385f, 0.24f}, {0.36f, 0.28f}, {0.28f, 0.28f}},
        28);
    shape.look = looks::BareSteel;
    AddTurned(shape, hub - float3(0, 0.14f, 0), hub + float3(0, 1, 0),
        {{0.28f, 0.25f}, {0.25f, 0.12f}, {0.15f, 0.10f}, {0.14f, 0.16f}, {0, 0.16f}}, 28);
    shape.look = looks::BlackPaint;
    shape.Box(hub + float3(0, 0.06f, 0), {0.80f, 0.03f, 0.08f}, 0.008f);
}

void AddFittings(Shape& shape, const ChassisShape& chassis) {
    AddPlates(shape, chassis);
    // On a ladder everything hangs outside the rails; in a space frame it stands between the axles.
    const bool cage = chassis.frame == Frame::SpaceFrame;
    const float low = 0.68f, length = chassis.tankLitres * 0.001f / 0.3f;
    AddFuelTank(shape, {0.80f, low, chassis.frontAxle - 1.05f - length / 2}, chassis.tankLitres);
    AddBatteries(shape, {-0.80f, cage ? 0.60f : 0.74f, chassis.frontAxle - 1.25f});

    const int tanks = chassis.tagAxle != 0 ? 5 : chassis.springs == Springs::Air ? 4 : 2;
    for (int i = 0; i < tanks; i++) {
        const float z = -0.25f - i / 2 * 0.80f, x = i % 2 ? -0.66f : -0.97f;
        if (chassis.engine == Engine::FrontSix)
            AddAirTank(shape, {0.66f, 0.70f, -0.3f - i * 0.8f}, 0.70f);
        else
            AddAirTank(shape, {x, 0.72f, z}, 0.70f);
    }
    // The dryer, and the valves that share out the air.
    shape.look = looks::Aluminium;
    shape.Box({-0.62f, 0.76f, 0.62f}, {0.16f, 0.10f, 0.16f}, 0.02f);
    shape.look = {.colour = 0xE9E6DC, .roughness = 0.35f};
    AddCan(shape, {-0.62f, 0.80f, 0.62f}, {-0.62f, 0.98f, 0.62f}, 0.068f, 18, 0.02f);
    shape.look = looks::Aluminium;
    for (int i = 0; i < 4; i++)
        shape.Box(
            {-0.30f + i * 0.2f, 0.82f, chassis.frontAxle - 1.55f}, {0.09f, 0.08f, 0.07f}, 0.015f);

    if (chassis.engine == Engine::FrontSix) {
        AddFrontEngineRoom(shape, chassis);
        AddSpareWheel(shape, chassis);
    } else {
        AddRearEngineRoom(shape, chassis);
    }
    AddLines(shape, chassis);
}
