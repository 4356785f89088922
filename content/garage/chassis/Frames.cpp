#include "content/garage/chassis/ChassisParts.h"

namespace {

constexpr float RailHeight = 0.26f, Flange = 0.08f, Plate = 0.012f;
constexpr float HalfWidth = 1.16f, TubeSize = 0.06f;

// A rail of folded steel, open towards the middle.
void AddRail(Shape& shape, const ChassisShape& chassis, int side, float front, float back) {
    std::vector<float3> web, top, bottom;
    const int steps = static_cast<int>((front - back) / 0.35f);
    for (int i = 0; i <= steps; i++) {
        const float z = std::lerp(front, back, float(i) / steps), high = RailTop(chassis, z);
        const float x = side * RailX;
        web.push_back({x + side * Flange / 2, high - RailHeight / 2, z});
        top.push_back({x, high - Plate / 2, z});
        bottom.push_back({x, high - RailHeight + Plate / 2, z});
    }
    AddBar(shape, web, {Plate, RailHeight});
    AddBar(shape, top, {Flange, Plate});
    AddBar(shape, bottom, {Flange, Plate});
}

// Every rail is full of holes, so that any body fits.
void AddHoles(Shape& shape, const ChassisShape& chassis, float front, float back) {
    const float out = RailX + Flange / 2 + Plate / 2 + 0.001f;
    int i = 0;
    for (float z = front - 0.12f; z > back + 0.1f; z -= 0.15f, i++) {
        for (int side : {-1, 1}) {
            const float y = RailTop(chassis, z) - (i % 2 ? 0.07f : 0.19f);
            if (i % 5 == 0) {
                shape.look = looks::BareSteel;
                for (float up : {0.0f, -0.11f})
                    AddBolt(shape, {side * out, RailTop(chassis, z) - 0.075f + up, z},
                        {float(side), 0, 0}, 0.013f);
                continue;
            }
            shape.look = {.colour = 0x0E0F11, .roughness = 0.9f};
            AddTurned(shape, {side * out, y, z}, {side * (out + 1), y, z},
                {{0.013f, 0}, {0, 0.0005f}}, 6);
        }
    }
}

void AddCrossMembers(Shape& shape, const ChassisShape& chassis, float front, float back) {
    // None where engine and axle need the room.
    const bool ahead = chassis.engine == Engine::FrontSix;
    const int count = static_cast<int>((front - back) / 0.95f);
    for (int i = 0; i <= count; i++) {
        const float z = std::lerp(front - 0.06f, back + 0.06f, float(i) / count);
        const float y = RailTop(chassis, z) - RailHeight / 2;
        const bool end = i == 0 || i == count;
        const bool atEngine = ahead ? z > chassis.front - 2.7f : z < chassis.drivenAxle - 0.45f;
        if (atEngine && !end) continue;
        if (end) {
            shape.Box({0, y, z}, {2 * RailX + 0.1f, RailHeight - 0.02f, 0.05f}, 0.012f);
            continue;
        }
        AddCan(shape, {-RailX - 0.03f, y + 0.03f, z}, {RailX + 0.03f, y + 0.03f, z}, 0.055f, 14);
        for (int side : {-1, 1})  // gussets
            shape.Box({side * (RailX - 0.02f), y, z}, {0.03f, 0.21f, 0.20f}, 0.01f);
    }
}

// Arms that will carry the floor.
void AddArms(Shape& shape, const ChassisShape& chassis, const std::vector<float>& places) {
    for (float z : places) {
        const float y = RailTop(chassis, z) - 0.04f;
        for (int side : {-1, 1}) {
            AddTube(shape, {side * RailX, y, z}, {side * HalfWidth, y, z}, {0.05f, 0.06f});
            AddTube(shape, {side * (RailX + 0.04f), y - 0.19f, z},
                {side * (HalfWidth - 0.25f), y - 0.02f, z}, {0.035f, 0.035f});
            shape.Box({side * HalfWidth, y, z}, {0.02f, 0.14f, 0.12f}, 0.006f);
        }
    }
}

// A cage of square tubes from side to side.
struct Cage {
    float front, back, low, high;
    int bays;
    bool entrance = false;  // leaves room for the steps on the left
};
void AddCage(Shape& shape, const Cage& cage) {
    const float2 tube{TubeSize, TubeSize}, thin{0.045f, 0.045f};
    const float length = (cage.front - cage.back) / cage.bays;
    for (int side : {-1, 1}) {
        const float x = side * HalfWidth, inner = side * RailX;
        if (side < 0 && cage.entrance) {
            for (float y : {cage.low, cage.high})
                AddTube(shape, {inner, y, cage.front}, {inner, y, cage.back}, tube);
            AddTube(shape, {x, cage.low, cage.front}, {x, cage.low, cage.back}, tube);
            continue;
        }
        for (float y : {cage.low, cage.high}) {
            AddTube(shape, {x, y, cage.front}, {x, y, cage.back}, tube);
            AddTube(shape, {inner, y, cage.front}, {inner, y, cage.back}, tube);
        }
        for (int i = 0; i <= cage.bays; i++) {
            const float z = cage.front - i * length;
            AddTube(shape, {x, cage.low, z}, {x, cage.high, z}, tube);
            AddTube(shape, {inner, cage.low, z}, {inner, cage.high, z}, thin);
            if (i == cage.bays) continue;
            const bool up = i % 2 == 0;
            AddTube(shape, {inner, up ? cage.low : cage.high, z},
                {inner, up ? cage.high : cage.low, z - length}, thin);
        }
    }
    for (int i = 0; i <= cage.bays; i++) {
        const float z = cage.front - i * length;
        for (float y : {cage.low, cage.high})
            AddTube(shape, {cage.entrance && y == cage.high ? -RailX : -HalfWidth, y, z},
                {HalfWidth, y, z}, tube);
        if (i % 2) continue;
        for (int side : {-1, 1}) {
            if (side < 0 && cage.entrance) continue;
            AddTube(shape, {side * HalfWidth, cage.low, z}, {side * RailX, cage.high, z}, thin);
        }
    }
    // Plates where the tubes meet are what a welder is proud of.
    for (int i = 0; i <= cage.bays; i++) {
        const float z = cage.front - i * length;
        for (int side : {-1, 1}) {
            if (side < 0 && cage.entrance) continue;
            for (float y : {cage.low + 0.06f, cage.high - 0.06f})
                shape.Box({side * (HalfWidth + 0.031f), y, z}, {0.006f, 0.12f, 0.15f}, 0.002f);
        }
    }
}

}  // namespace

float RailTop(const ChassisShape& chassis, float z) {
    if (chassis.springs == Springs::Leaves) return 1.05f;
    // A little higher over the driven axle, and low where the driver gets in.
    const float hump = SmoothStep(chassis.drivenAxle + 1.5f, chassis.drivenAxle + 0.7f, z);
    const float nose = SmoothStep(chassis.frontAxle + 0.7f, chassis.frontAxle + 1.3f, z);
    return 0.98f + 0.07f * hump - 0.12f * nose;
}

void AddFrame(Shape& shape, const ChassisShape& chassis) {
    const Look paint{.colour = chassis.paint, .roughness = 0.42f};
    shape.look = paint;
    const bool cages = chassis.frame == Frame::SpaceFrame;
    const float front = cages ? chassis.frontAxle + 0.75f : chassis.front - 0.05f;
    const float back = chassis.back + 0.05f;
    for (int side : {-1, 1})
        AddRail(shape, chassis, side, front, back);
    AddCrossMembers(shape, chassis, front, back);
    if (cages) {
        AddCage(shape, {chassis.front - 0.08f, chassis.frontAxle + 0.72f, 0.42f, 1.0f, 2, true});
        AddCage(shape, {chassis.frontAxle - 0.78f, chassis.drivenAxle + 0.80f, 0.40f, 1.04f, 4});
    } else {
        AddArms(shape, chassis,
            {chassis.frontAxle - 0.8f, 1.05f, -0.1f, -1.25f, chassis.drivenAxle + 0.8f});
        if (chassis.engine == Engine::FrontSix)
            AddArms(shape, chassis, {chassis.drivenAxle - 0.8f, chassis.back + 0.4f});
    }
    AddHoles(shape, chassis, cages ? chassis.frontAxle + 0.6f : front, back);

    // Hooks, by which it is pulled when it breaks down.
    shape.look = {.colour = 0xE8B43C, .roughness = 0.45f};
    for (int side : {-1, 1}) {
        const float y = RailTop(chassis, chassis.front) - 0.17f;
        AddHose(shape,
            {{side * 0.36f, y, chassis.front - 0.06f}, {side * 0.36f, y, chassis.front + 0.05f},
                {side * 0.30f, y, chassis.front + 0.05f}, {side * 0.30f, y, chassis.front - 0.06f}},
            0.014f, 8);
    }
}
