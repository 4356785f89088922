#include "content/buses/BusWheels.h"
#include "content/garage/chassis/ChassisParts.h"

namespace {

const Look AxleBlack{.colour = 0x202327, .roughness = 0.5f};
const Look Damper{.colour = 0xD8852A, .roughness = 0.4f};

void AddBellows(Shape& shape, float3 foot, float height, float radius = 0.125f) {
    shape.look = {.colour = 0x17181A, .roughness = 0.75f};
    const float r = radius, h = height;
    AddTurned(shape, foot, foot + float3(0, 1, 0),
        {{r * 0.7f, 0}, {r * 0.95f, h * 0.10f}, {r, h * 0.24f}, {r * 0.92f, h * 0.42f},
            {r * 0.80f, h * 0.50f}, {r * 0.92f, h * 0.58f}, {r, h * 0.76f}, {r * 0.95f, h * 0.90f},
            {r * 0.7f, h}},
        20);
    shape.look = looks::BareSteel;
    AddCan(shape, foot - float3(0, 0.02f, 0), foot + float3(0, 0.012f, 0), r * 0.75f, 16);
    AddCan(shape, foot + float3(0, h - 0.012f, 0), foot + float3(0, h + 0.02f, 0), r * 0.8f, 16);
}

void AddDamper(Shape& shape, float3 foot, float3 head) {
    const float3 middle = glm::mix(foot, head, 0.55f);
    shape.look = Damper;
    AddCan(shape, glm::mix(foot, head, 0.08f), middle, 0.036f, 12);
    shape.look = looks::BlackPaint;
    AddCan(shape, middle, glm::mix(foot, head, 0.93f), 0.044f, 12);
    for (float3 eye : {foot, head})
        AddCan(shape, eye - float3(0.03f, 0, 0), eye + float3(0.03f, 0, 0), 0.028f, 10);
}

// Longer leaves lie on shorter ones, all clamped to the axle.
void AddLeafSpring(Shape& shape, float x, float z, float seat, float high, int leaves) {
    constexpr float Thick = 0.013f, Half = 0.74f;
    for (int i = 0; i < leaves; i++) {
        const float half = Half * (1 - 0.82f * i / leaves),
                    bend = (high - seat - leaves * Thick) / (Half * Half);
        std::vector<float3> path;
        for (int k = 0; k <= 10; k++) {
            const float along = (k / 5.0f - 1) * half;
            path.push_back({x, seat + (leaves - i) * Thick + bend * along * along, z + along});
        }
        shape.look = {
            .colour = Varied(0x3B4046, i % 2 ? 0.12f : -0.05f), .roughness = 0.45f, .metal = 0.5f};
        AddBar(shape, path, {0.085f, Thick * 0.88f});
    }
    shape.look = AxleBlack;
    for (float side : {-1.0f, 1.0f}) {
        AddCan(shape, {x - 0.06f, high, z + side * Half}, {x + 0.06f, high, z + side * Half},
            0.035f, 12);
        shape.Box({x, high + 0.05f, z + side * Half}, {0.11f, 0.14f, 0.13f}, 0.02f);
        shape.Box({x, seat + 0.05f, z + side * 0.36f}, {0.105f, 0.12f, 0.025f}, 0.005f);  // clip
    }
    shape.look = looks::BareSteel;
    for (float side : {-1.0f, 1.0f}) {  // u-bolts
        for (float edge : {-0.055f, 0.055f})
            AddCan(shape, {x + edge, seat - 0.16f, z + side * 0.085f},
                {x + edge, seat + leaves * Thick + 0.03f, z + side * 0.085f}, 0.011f, 8);
    }
    shape.Box({x, seat + leaves * Thick + 0.02f, z}, {0.14f, 0.025f, 0.22f}, 0.006f);
}

// What sits inside a wheel.
void AddBrake(Shape& shape, float3 hub, int side, bool disc) {
    const float3 out{float(side), 0, 0};
    if (disc) {
        shape.look = looks::BareSteel;
        AddCan(shape, hub - out * 0.03f, hub + out * 0.015f, 0.215f, 28, 0.004f);
        shape.look = {.colour = palette::Red, .roughness = 0.4f};
        shape.Box(hub + float3(-side * 0.02f, 0.10f, 0.17f), {0.17f, 0.20f, 0.14f}, 0.03f);
    } else {
        shape.look = looks::CastIron;
        AddTurned(shape, hub - out * 0.10f, hub + out,
            {{0, 0}, {0.19f, 0}, {0.205f, 0.01f}, {0.205f, 0.16f}, {0.19f, 0.18f}}, 24);
    }
    // The chamber that presses it: two cans in a clamp.
    shape.look = {.colour = 0x2B2E32, .roughness = 0.5f};
    const float3 chamber = hub + float3(-side * 0.25f, 0.10f, disc ? 0.17f : 0.24f);
    AddCan(shape, chamber, chamber - out * 0.09f, 0.078f, 16);
    AddCan(shape, chamber - out * 0.09f, chamber - out * 0.20f, 0.07f, 16);
    shape.look = looks::Zinc;
    AddCan(shape, chamber - out * 0.08f, chamber - out * 0.10f, 0.086f, 16, 0.004f);
}

void AddFrontAxle(Shape& shape, const ChassisShape& chassis) {
    const float z = chassis.frontAxle, track = WheelsApart / 2;
    const bool disc = chassis.brakes != Brakes::Drums;
    // Forged, and bent down in the middle to make room for the engine or the driver's floor.
    shape.look = AxleBlack;
    std::vector<float3> path;
    for (int side : {-1, 1}) {
        const float3 low{side * 0.46f, 0.38f, z}, high{side * 0.78f, HubHeight, z};
        AddTube(shape, low, high, {0.09f, 0.09f});
        AddCan(shape, {side * 0.80f, 0.39f, z}, {side * 0.80f, 0.63f, z}, 0.05f, 14);  // kingpin
        shape.look = looks::CastIron;
        AddCan(
            shape, {side * 0.80f, HubHeight, z}, {side * (track - 0.02f), HubHeight, z}, 0.07f, 14);
        shape.look = AxleBlack;
    }
    shape.Box({0, 0.38f, z}, {0.96f, 0.10f, 0.035f}, 0.008f);
    for (float y : {0.335f, 0.425f})
        shape.Box({0, y, z}, {0.96f, 0.025f, 0.10f}, 0.008f);
    for (int side : {-1, 1})
        AddBrake(shape, {side * (track - 0.10f), HubHeight, z}, side, disc);

    // Track rod behind the axle, drag link from the steering gear.
    shape.look = looks::BareSteel;
    AddCan(shape, {-0.76f, 0.42f, z - 0.26f}, {0.76f, 0.42f, z - 0.26f}, 0.021f, 12);
    for (int side : {-1, 1}) {
        AddTube(shape, {side * 0.80f, 0.43f, z}, {side * 0.76f, 0.42f, z - 0.26f}, {0.035f, 0.03f});
        AddCan(
            shape, {side * 0.76f, 0.385f, z - 0.26f}, {side * 0.76f, 0.455f, z - 0.26f}, 0.03f, 10);
    }

    const float rail = RailTop(chassis, z);
    if (chassis.springs == Springs::Leaves) {
        for (int side : {-1, 1}) {
            AddLeafSpring(shape, side * RailX, z, 0.45f, 0.72f, 8);
            AddDamper(
                shape, {side * 0.60f, 0.44f, z + 0.16f}, {side * 0.53f, rail - 0.05f, z + 0.30f});
        }
        return;
    }
    for (int side : {-1, 1}) {
        shape.look = AxleBlack;
        shape.Box({side * 0.62f, 0.50f, z}, {0.26f, 0.05f, 0.30f}, 0.015f);
        AddBellows(shape, {side * 0.62f, 0.55f, z}, 0.33f);
        shape.look = AxleBlack;
        shape.Box({side * 0.58f, 0.92f, z}, {0.34f, 0.05f, 0.28f}, 0.012f);
        AddDamper(shape, {side * 0.66f, 0.46f, z + 0.22f}, {side * 0.56f, 0.92f, z + 0.30f});
        // A rod holds the axle in place.
        shape.look = AxleBlack;
        AddCan(shape, {side * 0.40f, 0.37f, z}, {side * 0.40f, 0.52f, z - 0.72f}, 0.027f, 12);
    }
}

void AddAirSprings(Shape& shape, const ChassisShape& chassis, float z, bool four) {
    for (int side : {-1, 1}) {
        const float x = side * (RailX + 0.02f);
        shape.look = AxleBlack;
        const float reach = four ? 0.64f : 0.5f;
        std::vector<float3> carrier;
        for (int i = 0; i <= 8; i++) {
            const float along = (i / 4.0f - 1) * (reach + 0.1f);
            carrier.push_back(
                {x, 0.36f + 0.07f * SmoothStep(0.5f, 0.1f, std::abs(along)), z + along});
        }
        AddBar(shape, carrier, {0.10f, 0.07f});
        for (float way : {-1.0f, 1.0f}) {
            const float at = z + way * reach;
            AddBellows(shape, {x, 0.41f, at}, RailTop(chassis, at) - 0.26f - 0.43f, 0.13f);
        }
        AddDamper(shape, {side * 0.54f, 0.44f, z + 0.26f},
            {side * 0.50f, RailTop(chassis, z) - 0.06f, z + 0.36f});
    }
}

void AddDrivenAxle(Shape& shape, const ChassisShape& chassis) {
    const float z = chassis.drivenAxle, track = WheelsApart / 2;
    const float way = chassis.engine == Engine::FrontSix ? 1.0f : -1.0f;
    shape.look = AxleBlack;
    // The housing swells around the crown wheel.
    AddTurned(shape, {-0.86f, HubHeight, z}, {1, HubHeight, z},
        {{0.075f, 0}, {0.078f, 0.34f}, {0.10f, 0.52f}, {0.185f, 0.68f}, {0.215f, 0.86f},
            {0.185f, 1.04f}, {0.10f, 1.20f}, {0.078f, 1.38f}, {0.075f, 1.72f}},
        20);
    shape.look = looks::CastIron;
    AddTurned(shape, {0, HubHeight + 0.02f, z + way * 0.12f}, {0, HubHeight + 0.02f, z + way},
        {{0.19f, 0}, {0.19f, 0.04f}, {0.12f, 0.10f}, {0.085f, 0.20f}, {0.07f, 0.22f}, {0, 0.22f}},
        20);
    shape.look = looks::BareSteel;
    for (int i = 0; i < 12; i++) {
        const float turn = i * Pi / 6;
        AddBolt(shape,
            {0.17f * std::sin(turn), HubHeight + 0.02f + 0.17f * std::cos(turn), z + way * 0.165f},
            {0, 0, way}, 0.012f);
    }
    for (int side : {-1, 1})
        AddBrake(
            shape, {side * (track - 0.36f), HubHeight, z}, side, chassis.brakes == Brakes::Discs);

    if (chassis.springs == Springs::Leaves) {
        for (int side : {-1, 1}) {
            AddLeafSpring(shape, side * RailX, z, 0.58f, 0.74f, 10);
            AddDamper(shape, {side * 0.50f, 0.46f, z - 0.18f}, {side * 0.50f, 0.92f, z - 0.36f});
        }
        return;
    }
    AddAirSprings(shape, chassis, z, true);
    // A V of two rods on top keeps it from wandering sideways.
    shape.look = AxleBlack;
    for (int side : {-1, 1})
        AddCan(shape, {side * 0.06f, 0.74f, z}, {side * 0.36f, 0.80f, z + 0.75f}, 0.028f, 12);
}

void AddTagAxle(Shape& shape, const ChassisShape& chassis) {
    const float z = chassis.tagAxle, track = WheelsApart / 2;
    shape.look = AxleBlack;
    // It hangs low, because the gearbox reaches over it.
    AddCan(shape, {-0.5f, 0.30f, z}, {0.5f, 0.30f, z}, 0.055f, 16);
    for (int side : {-1, 1}) {
        AddTube(shape, {side * 0.47f, 0.30f, z}, {side * 0.74f, HubHeight, z}, {0.10f, 0.09f});
        shape.look = looks::CastIron;
        AddCan(shape, {side * 0.72f, HubHeight, z}, {side * (track - 0.02f), HubHeight, z}, 0.065f,
            14);
        AddBrake(shape, {side * (track - 0.10f), HubHeight, z}, side, true);
        shape.look = AxleBlack;
        AddBellows(shape, {side * 0.62f, 0.50f, z}, 0.34f, 0.12f);
        shape.look = AxleBlack;
        shape.Box({side * 0.56f, 0.88f, z}, {0.30f, 0.04f, 0.24f}, 0.01f);
    }
    if (!chassis.tagSteers) return;
    shape.look = {.colour = 0xE0A83A, .roughness = 0.35f};  // the cylinder that turns the wheels
    AddCan(shape, {-0.22f, 0.42f, z - 0.24f}, {0.22f, 0.42f, z - 0.24f}, 0.045f, 16);
    shape.look = looks::BareSteel;
    AddCan(shape, {-0.76f, 0.42f, z - 0.24f}, {0.76f, 0.42f, z - 0.24f}, 0.02f, 12);
}

}  // namespace

void AddRunningGear(Shape& shape, const ChassisShape& chassis) {
    AddFrontAxle(shape, chassis);
    AddDrivenAxle(shape, chassis);
    if (chassis.tagAxle != 0) AddTagAxle(shape, chassis);
}
