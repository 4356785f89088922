#include "content/garage/chassis/ChassisParts.h"

namespace {

constexpr float DriverX = 0.62f, FloorHeight = 1.02f;

const Look SeatCloth{.colour = 0x2E3A4C, .roughness = 0.85f};

void AddBackrest(Shape& shape, float3 foot) {
    const auto leaning = shape.Move(Shifted(foot) * Turned(-12, {1, 0, 0}));
    shape.look = SeatCloth;
    shape.Box({0, 0.32f, 0}, {0.44f, 0.62f, 0.11f}, 0.05f);
    for (int side : {-1, 1})
        shape.Box({side * 0.21f, 0.30f, 0.04f}, {0.09f, 0.52f, 0.12f}, 0.04f);
    shape.look = {.colour = palette::Gold, .roughness = 0.8f};
    shape.Box({0, 0.34f, 0.052f}, {0.05f, 0.50f, 0.012f}, 0.004f);
    shape.look = SeatCloth;
    shape.Box({0, 0.74f, 0.01f}, {0.26f, 0.17f, 0.10f}, 0.045f);
    shape.look = {.colour = palette::Red, .roughness = 0.7f};  // belt
    AddHose(
        shape, {{0.2f, 0.60f, 0.06f}, {0.05f, 0.28f, 0.12f}, {-0.20f, 0.02f, 0.16f}}, 0.012f, 5);
}

// A striped bar with lamps is all the face that a chassis has.
void AddTransportBar(Shape& shape, const ChassisShape& chassis) {
    constexpr int Fields = 10;
    constexpr float Width = 2.0f, High = 0.15f;
    const float z = chassis.front + 0.03f, y = RailTop(chassis, chassis.front) - 0.36f;
    for (int i = 0; i < Fields; i++) {
        shape.look = {.colour = i % 2 ? palette::Red : 0xEDE8DC, .roughness = 0.45f};
        shape.Box(
            {(i + 0.5f) * Width / Fields - Width / 2, y, z}, {Width / Fields, High, 0.03f}, 0.004f);
    }
    shape.look = looks::BlackPaint;
    shape.Box({0, y, z - 0.03f}, {Width, 0.06f, 0.04f}, 0.01f);
    for (int side : {-1, 1}) {
        shape.look = looks::BlackPaint;
        AddTube(shape, {side * 0.40f, y, z - 0.04f}, {side * 0.40f, y + 0.25f, z - 0.10f},
            {0.06f, 0.03f});
        const float3 lamp{side * 0.74f, y + 0.19f, z + 0.02f};
        AddTurned(shape, lamp - float3(0, 0, 0.11f), lamp + float3(0, 0, 1),
            {{0.03f, 0}, {0.09f, 0.06f}, {0.105f, 0.11f}, {0.092f, 0.115f}}, 20);
        AddCan(shape, {lamp.x, y + 0.06f, z - 0.02f}, {lamp.x, y + 0.12f, z - 0.02f}, 0.02f, 8);
        shape.look = {.colour = palette::Headlight, .roughness = 0.08f, .glow = 0.7f};
        AddTurned(
            shape, lamp, lamp + float3(0, 0, 1), {{0.092f, 0}, {0.05f, 0.018f}, {0, 0.024f}}, 20);
        shape.look = {.colour = palette::SignalLight, .roughness = 0.2f, .glow = 0.3f};
        AddCan(shape, {side * 0.93f, y + 0.12f, z - 0.05f}, {side * 0.93f, y + 0.12f, z + 0.01f},
            0.038f, 12);
    }
    shape.look = {.colour = 0xE9E6DC, .roughness = 0.4f};  // number plate
    shape.Box({0, y + 0.16f, z}, {0.42f, 0.13f, 0.012f}, 0.004f);
    shape.look = {.colour = 0x1B1D20, .roughness = 0.5f};
    for (int i = 0; i < 7; i++) {
        if (i != 1 && i != 5)
            shape.Box({(i - 3) * 0.05f, y + 0.16f, z + 0.007f}, {0.03f, 0.065f, 0.004f}, 0.001f);
    }
}

}  // namespace

float3 SteerPlace(const ChassisShape& chassis) {
    return {DriverX, FloorHeight + 0.77f, chassis.front - 0.52f};
}

// It drives to the coachbuilder on its own wheels, with the driver in the open.
void AddCockpit(Shape& shape, const ChassisShape& chassis) {
    const float3 steer = SteerPlace(chassis);
    shape.look = {.colour = 0x6C7176, .roughness = 0.45f, .metal = 0.6f};
    shape.Box({DriverX, FloorHeight - 0.01f, steer.z - 0.30f}, {0.90f, 0.03f, 1.45f}, 0.008f);
    for (int i = 0; i < 9; i++)  // treads
        shape.Box({DriverX, FloorHeight + 0.007f, steer.z + 0.34f - i * 0.15f},
            {0.82f, 0.006f, 0.03f}, 0.002f);
    shape.look = {.colour = chassis.paint, .roughness = 0.42f};
    for (float z : {steer.z + 0.36f, steer.z - 0.95f}) {
        AddTube(shape, {RailX, FloorHeight - 0.04f, z}, {1.04f, FloorHeight - 0.04f, z},
            {0.05f, 0.05f});
        AddTube(shape, {RailX, RailTop(chassis, z) - 0.1f, z}, {RailX, FloorHeight - 0.03f, z},
            {0.05f, 0.05f});
    }

    // Steering column, stalks and the few gauges that it needs.
    const float3 foot{DriverX, FloorHeight, steer.z + 0.34f};
    shape.look = looks::BlackPaint;
    AddCan(shape, foot, foot + float3(0, 0.16f, -0.03f), 0.07f, 16);
    AddHose(shape, {foot, steer + float3(0, -0.26f, 0.18f), steer + float3(0, -0.02f, 0.02f)},
        0.032f, 12);
    for (int side : {-1, 1})
        AddHose(shape,
            {steer + float3(0, -0.06f, 0.05f), steer + float3(side * 0.16f, -0.01f, 0.03f)}, 0.008f,
            6);
    shape.Box(steer + float3(0, 0.0f, 0.28f), {0.50f, 0.22f, 0.10f}, 0.04f);
    AddTube(
        shape, foot + float3(0.2f, 0, 0.05f), steer + float3(0.2f, -0.1f, 0.3f), {0.03f, 0.03f});
    AddTube(
        shape, foot + float3(-0.2f, 0, 0.05f), steer + float3(-0.2f, -0.1f, 0.3f), {0.03f, 0.03f});
    {
        const auto dials = shape.Move(Shifted(steer + float3(0, 0.01f, 0.225f)));
        for (float x : {-0.14f, 0.0f, 0.14f}) {
            shape.look = looks::BareSteel;
            AddCan(shape, {x, 0, 0.01f}, {x, 0, -0.008f}, x == 0 ? 0.045f : 0.06f, 18, 0.003f);
            shape.look = {.colour = 0xF3EEE2, .roughness = 0.3f, .glow = 0.5f};
            AddCan(shape, {x, 0, 0}, {x, 0, -0.010f}, x == 0 ? 0.038f : 0.052f, 18, 0.002f);
            shape.look = {.colour = palette::Red, .roughness = 0.4f};
            AddTube(shape, {x, 0, -0.012f}, {x - 0.02f, 0.035f, -0.012f}, {0.005f, 0.002f});
        }
    }
    shape.look = looks::BlackPaint;  // pedals
    for (int i = 0; i < (chassis.automated ? 2 : 3); i++) {
        const auto pedal = shape.Move(
            Shifted({DriverX + 0.15f - i * 0.14f, FloorHeight + 0.10f, steer.z + 0.30f}) *
            Turned(-50, {1, 0, 0}));
        shape.Box({0, 0, 0}, {0.08f, 0.02f, i ? 0.10f : 0.20f}, 0.006f);
    }

    // Gears and hand brake on a small console.
    const float3 console{DriverX - 0.36f, FloorHeight + 0.2f, steer.z - 0.30f};
    shape.look = {.colour = 0x34383D, .roughness = 0.6f};
    shape.Box(console, {0.14f, 0.40f, 0.34f}, 0.03f);
    shape.look = {.colour = 0xE8B43C, .roughness = 0.4f};
    AddCan(shape, console + float3(0, 0.20f, -0.1f), console + float3(0, 0.26f, -0.1f), 0.026f, 12);
    shape.look = looks::BareSteel;
    if (chassis.automated) {
        shape.look = looks::Aluminium;
        AddCan(shape, console + float3(0, 0.19f, 0.06f), console + float3(0, 0.235f, 0.06f), 0.038f,
            16);
    } else {
        AddHose(shape,
            {console + float3(0, 0.18f, 0.08f), console + float3(0.01f, 0.34f, 0.07f),
                console + float3(0.04f, 0.50f, 0.02f)},
            0.010f, 8);
        shape.look = looks::BlackPaint;
        shape.Ball(console + float3(0.04f, 0.52f, 0.02f), float3(0.034f), 12);
    }

    // A sprung seat under a plastic cover, as it left the factory.
    const float3 seat{DriverX, FloorHeight, steer.z - 0.72f};
    shape.look = looks::BlackPaint;
    shape.Box(seat + float3(0, 0.06f, 0), {0.40f, 0.08f, 0.42f}, 0.02f);
    for (float way : {-1.0f, 1.0f}) {
        for (int side : {-1, 1})
            AddTube(shape, seat + float3(side * 0.17f, 0.09f, way * 0.16f),
                seat + float3(side * 0.17f, 0.30f, -way * 0.16f), {0.02f, 0.03f});
    }
    for (int i = 0; i < 6; i++)  // bellows of rubber
        shape.Box(seat + float3(0, 0.11f + i * 0.032f, 0),
            {0.30f + i % 2 * 0.03f, 0.03f, 0.32f + i % 2 * 0.03f}, 0.012f);
    shape.look = SeatCloth;
    shape.Box(seat + float3(0, 0.38f, 0.02f), {0.50f, 0.13f, 0.50f}, 0.055f);
    for (int side : {-1, 1})
        shape.Box(seat + float3(side * 0.22f, 0.41f, 0.02f), {0.09f, 0.13f, 0.46f}, 0.04f);
    AddBackrest(shape, seat + float3(0, 0.42f, -0.22f));

    AddTransportBar(shape, chassis);
}
