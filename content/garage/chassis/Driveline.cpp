#include "content/garage/chassis/ChassisParts.h"

namespace {

// From the flywheel (the origin) backwards, which is -z here. Answers where the shaft begins.
float AddGearbox(Shape& shape, const ChassisShape& chassis) {
    shape.look = looks::Aluminium;
    AddTurned(shape, {0, 0, 0}, {0, 0, -1},
        {{0.28f, 0}, {0.28f, 0.03f}, {0.25f, 0.06f}, {0.20f, 0.22f}, {0.19f, 0.24f}}, 24);
    const float length = chassis.automated ? 0.50f : 0.36f, back = -0.22f - length;
    shape.Box({0, -0.01f, -0.22f - length / 2}, {0.34f, 0.36f, length}, 0.05f);
    for (int i = 0; i < 5; i++)  // ribs keep a light casing stiff
        shape.Box({0, -0.01f, -0.27f - i * length / 5}, {0.37f, 0.39f, 0.018f}, 0.006f);
    shape.look = looks::BareSteel;
    for (int i = 0; i < 12; i++) {
        const float turn = i * Pi / 6;
        AddBolt(
            shape, {0.265f * std::sin(turn), 0.265f * std::cos(turn), -0.035f}, {0, 0, -1}, 0.012f);
    }

    if (chassis.automated) {
        shape.look = looks::BlackPaint;
        shape.Box({0.02f, 0.23f, -0.46f}, {0.26f, 0.10f, 0.36f}, 0.02f);
        shape.look = {.colour = palette::Orange, .roughness = 0.6f};
        AddHose(
            shape, {{0.13f, 0.24f, -0.35f}, {0.24f, 0.26f, -0.3f}, {0.34f, 0.22f, -0.1f}}, 0.014f);
    } else {
        shape.look = looks::CastIron;
        shape.Box({0, 0.20f, -0.38f}, {0.16f, 0.07f, 0.22f}, 0.02f);
        AddCan(shape, {0, 0.22f, -0.38f}, {0, 0.30f, -0.38f}, 0.03f, 10);
    }

    if (chassis.retarder == Retarder::Hydraulic) {
        shape.look = looks::Aluminium;
        AddTurned(shape, {0, 0, back}, {0, 0, -1},
            {{0.14f, 0}, {0.21f, 0.03f}, {0.22f, 0.16f}, {0.15f, 0.21f}, {0.07f, 0.23f},
                {0, 0.23f}},
            22);
        shape.look = looks::BareSteel;
        shape.Box({-0.20f, -0.03f, back - 0.10f}, {0.10f, 0.26f, 0.18f}, 0.02f);  // oil cooler
        return back - 0.25f;
    }
    if (chassis.retarder == Retarder::Electric) {
        // A ring of coils between two discs with cooling fins.
        const float z = back - 0.14f;
        shape.look = looks::BlackPaint;
        for (int i = 0; i < 8; i++) {
            const float turn = (i + 0.5f) * Pi / 4;
            const float3 out{std::sin(turn), std::cos(turn), 0};
            AddCan(shape, out * 0.17f + float3(0, 0, z + 0.05f),
                out * 0.17f + float3(0, 0, z - 0.05f), 0.055f, 12);
        }
        for (int side : {-1, 1}) {
            shape.look = looks::CastIron;
            const float at = z + side * 0.065f;
            AddTurned(shape, {0, 0, at}, {0, 0, at + side},
                {{0.245f, 0}, {0.25f, 0.015f}, {0.245f, 0.03f}, {0.09f, 0.03f}, {0.06f, 0.07f}},
                24);
            for (int i = 0; i < 16; i++) {
                const auto fin = shape.Move(
                    Shifted({0, 0, at + side * 0.045f}) * Turned(i * 22.5f, {0, 0, 1}));
                shape.Box({0, 0.17f, 0}, {0.012f, 0.13f, 0.035f}, 0.003f);
            }
        }
        return back - 0.27f;
    }
    shape.look = looks::CastIron;
    AddTurned(
        shape, {0, 0, back}, {0, 0, -1}, {{0.11f, 0}, {0.08f, 0.08f}, {0.07f, 0.14f}, {0, 0.14f}});
    return back - 0.14f;
}

// A joint with its cross and two forks.
void AddJoint(Shape& shape, float3 at, float3 along) {
    shape.look = looks::CastIron;
    AddCan(shape, at - along * 0.10f, at - along * 0.075f, 0.075f, 16);
    AddCan(shape, at - along * 0.075f, at - along * 0.01f, 0.05f, 12);
    shape.look = looks::BareSteel;
    AddCan(shape, at - float3(0.07f, 0, 0), at + float3(0.07f, 0, 0), 0.022f, 10);
    AddCan(shape, at - float3(0, 0.07f, 0), at + float3(0, 0.07f, 0), 0.022f, 10);
}

void AddShaft(Shape& shape, float3 from, float3 to) {
    const float3 along = Unit(to - from);
    AddJoint(shape, from + along * 0.08f, along);
    AddJoint(shape, to - along * 0.08f, -along);
    shape.look = {.colour = 0x2A2D31, .roughness = 0.45f};
    AddCan(shape, from + along * 0.09f, to - along * 0.09f, 0.048f, 16);
    // The painter's marks, by which one sees that it has not slipped.
    shape.look = {.colour = 0xE8B43C, .roughness = 0.5f};
    AddCan(shape, from + along * 0.2f, from + along * 0.225f, 0.0495f, 16, 0.001f);
}

}  // namespace

void AddDriveline(Shape& shape, const ChassisShape& chassis) {
    const float axle = chassis.drivenAxle;
    if (chassis.engine == Engine::FrontSix) {
        const float middle = chassis.front - 1.32f, flywheel = middle - SixFlywheelAt;
        {
            const auto at = shape.Move(Shifted({0, CrankHeight, middle}));
            AddSix(shape, chassis.enginePaint, chassis.cover);
        }
        float out;
        {
            const auto at = shape.Move(Shifted({0, CrankHeight, flywheel}));
            out = flywheel + AddGearbox(shape, chassis);
        }
        // Two shafts, with a bearing under a cross member between them.
        const float3 start{0, CrankHeight, out}, bearing{0, 0.64f, (out + axle) / 2 + 0.3f},
            end{0, HubHeight + 0.02f, axle + 0.40f};
        AddShaft(shape, start, bearing + float3(0, 0, 0.06f));
        AddShaft(shape, bearing - float3(0, 0, 0.06f), end);
        shape.look = looks::SoftRubber;
        AddCan(shape, bearing + float3(0, 0, 0.03f), bearing - float3(0, 0, 0.03f), 0.10f, 16);
        shape.look = looks::BlackPaint;
        shape.Box(bearing + float3(0, 0.12f, 0), {0.30f, 0.05f, 0.07f}, 0.01f);
        return;
    }
    // The engine looks backwards. Its gearbox reaches forward, and the shaft the rest of the way.
    const bool v8 = chassis.engine == Engine::RearV8;
    const float middle = chassis.back + (v8 ? 0.66f : 0.76f);
    const float flywheel = middle + (v8 ? V8FlywheelAt : SixFlywheelAt);
    const mat4 backwards = Turned(180, {0, 1, 0});
    {
        const auto at = shape.Move(Shifted({0, CrankHeight, middle}) * backwards);
        if (v8)
            AddV8(shape, chassis.enginePaint, chassis.cover);
        else
            AddSix(shape, chassis.enginePaint, chassis.cover);
    }
    float out;
    {
        const auto at = shape.Move(Shifted({0, CrankHeight, flywheel}) * backwards);
        out = flywheel - AddGearbox(shape, chassis);
    }
    AddShaft(shape, {0, CrankHeight, out}, {0, HubHeight + 0.04f, axle - 0.34f});
}
