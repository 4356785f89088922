#include "content/trucks/TruckParts.h"

namespace {

constexpr Look Lining{.colour = 0xB0A796, .roughness = 0.85f, .glow = 0.03f},
    Floor{.colour = 0x3A3936, .roughness = 0.9f}, Plastic{.colour = 0x2E3136, .roughness = 0.75f},
    Panel{.colour = 0x3C4046, .roughness = 0.6f}, Cloth{.colour = 0x6B4A36, .roughness = 0.9f},
    Trim{.colour = 0xC9A468, .roughness = 0.9f};

void AddSeat(Shape& shape, float3 at, float width) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = Cloth;
    shape.Box({0, 0, 0}, {width, 0.15f, 0.5f}, 0.05f);
    const auto leaning = shape.Move(Shifted({0, 0.04f, -0.22f}) * Turned(-10, {1, 0, 0}));
    shape.Box({0, 0.34f, 0}, {width, 0.66f, 0.13f}, 0.05f);
    shape.look = Trim;
    for (const int side : BothSidesOf)
        shape.Box({side * (width / 2 - 0.05f), 0.36f, 0.055f}, {0.05f, 0.5f, 0.04f}, 0.015f);
    shape.look = Cloth;
    if (width < 0.6f) shape.Box({0, 0.76f, 0.01f}, {0.27f, 0.17f, 0.1f}, 0.04f);
}

// Round instruments, which look at the driver: his right way up.
void AddDial(Shape& shape, float3 at, float radius) {
    const auto moved = shape.Move(
        Shifted(at) * Turned(DialTilt, {1, 0, 0}) * Turned(-90, {1, 0, 0}));
    shape.look = {.colour = 0x111418, .roughness = 0.3f};
    shape.Lathe({{radius, 0}, {radius, 0.004f}, {0, 0.004f}}, 22);
    shape.look = {.colour = 0xB9BFC6, .roughness = 0.25f, .metal = 0.8f};
    shape.Lathe({{radius, 0.002f}, {radius + 0.004f, 0.009f}, {radius + 0.007f, 0.002f}}, 22);
    shape.look = {.colour = 0xE8F2E6, .roughness = 0.6f, .glow = 0.5f};
    for (int mark = 0; mark <= 8; ++mark) {
        const auto turned = shape.Move(Turned(-135 + mark * 33.75f, {0, 1, 0}));
        shape.Box({0, 0.006f, radius * 0.82f}, {0.004f, 0.002f, radius * 0.22f}, 0);
    }
}

// Where the dashboard ends before the rim of the wheel, which leans forward.
float DashboardFace(const TruckShape& truck) {
    return SteerPlace(truck).z + 0.05f + 0.22f * std::sin(glm::radians(SteerTilt(truck)));
}
float DashboardTop(const TruckShape& truck) {
    return truck.panes.front().low(0) - 0.05f;
}
float DialsHeight(const TruckShape& truck) {
    return std::max(DashboardTop(truck), SteerPlace(truck).y + 0.06f);
}

}  // namespace

float SteerTilt(const TruckShape& truck) {
    return truck.face == Face::Van ? 32 : truck.face == Face::Light ? 50 : 58;
}

float3 SteerPlace(const TruckShape& truck) {
    return truck.eyes + float3(0, -0.40f, 0.47f);
}

std::vector<DialPlace> DialsOf(const TruckShape& truck) {
    const float height = DialsHeight(truck) - 0.015f, z = DashboardFace(truck) - 0.014f;
    const auto at = [&](float x) { return float3(truck.eyes.x + x, height, z); };
    return {{"HandSpeed", at(-0.105f), 0.058f}, {"HandRpm", at(0.105f), 0.058f},
        {"HandFuel", at(0), 0.030f}};
}

void AddCabin(const CabPanels& cab, TruckParts& parts) {
    Shape& cabin = parts.cabin;
    const TruckShape& truck = cab.Truck();
    const float3 steer = SteerPlace(truck);
    const float half = truck.cab.halfWidth(truck.cabFloor + 0.3f) - 0.06f;
    const float belt = truck.panes.front().low(0), back = truck.cab.tail(belt) + 0.05f;
    parts.lining.look = Lining;
    cab.AddLining(parts.lining);

    cabin.look = Floor;
    const float front = truck.cab.nose(truck.cabFloor) - truck.cab.noseDepth;
    cabin.Box({0, truck.cabFloor, (front + back) / 2}, {2 * half, 0.05f, front - back}, 0);
    if (truck.face != Face::Van) {  // the engine is under there
        cabin.look = Plastic;
        cabin.Box({0, truck.cabFloor + 0.13f, (steer.z + back) / 2 - 0.05f},
            {0.42f, 0.26f, steer.z - back}, 0.05f);
    }

    const float seat = truck.eyes.y - 0.80f;
    AddSeat(cabin, {truck.eyes.x, seat, truck.eyes.z - 0.02f}, 0.5f);
    const float bench = half + truck.eyes.x - 0.34f;
    AddSeat(cabin, {-half + bench / 2, seat, truck.eyes.z - 0.04f}, bench);

    // The dashboard reaches from the windscreen to the driver's knees, with a hood over his dials.
    const float top = DashboardTop(truck), face = DashboardFace(truck), dials = DialsHeight(truck);
    cabin.look = Plastic;
    cabin.Patch(Steps(24), Steps(1), [&](float u, float v) {
        const float3 screen = cab.On(1.96f * u - 0.98f, top, -0.05f).place;
        return Spot{{screen.x, top, std::lerp(std::max(screen.z, face), face, v)}};
    });
    cabin.Box({0, top - 0.2f, face + 0.05f}, {2 * half - 0.04f, 0.41f, 0.1f}, 0.035f);
    cabin.look = Panel;
    cabin.Box({truck.eyes.x, dials - 0.02f, face + 0.09f}, {0.46f, 0.17f, 0.2f}, 0.04f);
    cabin.Box({truck.eyes.x, dials + 0.068f, face + 0.03f}, {0.42f, 0.018f, 0.15f},
        0.008f);  // keeps the sun off
    if (dials > top)
        cabin.Box(
            {truck.eyes.x, (dials + top) / 2 - 0.1f, face + 0.1f}, {0.42f, 0.2f, 0.16f}, 0.03f);
    cabin.Box({truck.eyes.x - 0.46f, top - 0.13f, face + 0.03f}, {0.34f, 0.26f, 0.1f}, 0.03f);
    for (const DialPlace& dial : DialsOf(truck))
        AddDial(cabin, dial.middle, dial.radius);

    const float middle = truck.eyes.x - 0.46f;  // radio, heater, and a hat for the road
    cabin.look = {.colour = 0x0E1114, .roughness = 0.25f};
    cabin.Box({middle, top - 0.07f, face - 0.02f}, {0.2f, 0.055f, 0.02f}, 0.006f);
    cabin.look = {.colour = 0x7FE3C0, .roughness = 0.4f, .glow = 0.6f};
    cabin.Box({middle + 0.02f, top - 0.07f, face - 0.031f}, {0.09f, 0.025f, 0.004f}, 0);
    cabin.look = looks::Black;
    for (const float x : {-0.07f, 0.0f, 0.07f}) {
        const auto knob = cabin.Move(
            Shifted({middle + x, top - 0.17f, face - 0.02f}) * Turned(-90, {1, 0, 0}));
        cabin.Lathe({{0.02f, 0}, {0.018f, 0.022f}, {0, 0.022f}}, 10);
    }
    for (const float x : {-half + 0.16f, half - 0.12f}) {  // air
        cabin.look = looks::Gap;
        cabin.Box({x, top - 0.08f, steer.z + 0.135f}, {0.15f, 0.07f, 0.02f}, 0.006f);
    }

    cabin.look = Plastic;
    const float lean = glm::radians(SteerTilt(truck));
    cabin.Pipe({steer, steer + 0.34f * float3(0, -std::sin(lean), std::cos(lean))}, 0.032f, 8);
    const float3 lever(truck.eyes.x - 0.33f, truck.cabFloor + 0.2f, steer.z - 0.02f);
    cabin.Pipe({lever, lever + float3(0.01f, 0.34f, -0.08f)}, 0.010f, 6);
    cabin.Ball(lever + float3(0.01f, 0.36f, -0.085f), float3(0.028f), 8);
    cabin.look = looks::Black;
    for (const float x : {-0.13f, 0.02f, 0.14f})
        cabin.Box({truck.eyes.x + x, truck.cabFloor + 0.14f, steer.z + 0.2f}, {0.07f, 0.1f, 0.03f},
            0.008f);
}
