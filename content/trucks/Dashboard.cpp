#include "content/bodies/Cockpit.h"
#include "content/trucks/TruckParts.h"

#include <algorithm>

namespace {

Cockpit::Looks LooksOf(const TruckShape& truck) {
    const auto soft = [](uint32_t colour) { return Look{colour, 0.85f, 0, 0.035f}; };
    const Look wood{0xA8683A, 0.4f, 0, 0.03f};
    switch (truck.face) {
    case Face::Van: return {soft(0xA6957C), soft(0xD8C9A8), wood};
    case Face::Light: return {soft(0x8C857A), soft(0xC9B892), wood};
    case Face::Medium: return {soft(0x9A8065), soft(0xD0B88E), wood};
    case Face::Heavy: return {soft(0x8E7C70), soft(0xC9BFAA), wood};
    }
    return {};
}

// Where the dashboard ends before the rim of the wheel, which leans forward.
float DashboardFace(const TruckShape& truck) {
    return SteerPlace(truck).z + 0.05f + 0.22f * std::sin(glm::radians(SteerTilt(truck)));
}
float DashboardTop(const TruckShape& truck) {
    return truck.panes.front().low(0) - (truck.Tall() ? 0.02f : 0.05f);
}
// He reads the dials through the wheel, halfway between its hub and its rim.
float DialsHeight(const TruckShape& truck) {
    constexpr float FromHub = 0.13f;
    const float lean = glm::radians(SteerTilt(truck));
    const float3 way = SteerPlace(truck) + FromHub * float3(0, std::cos(lean), std::sin(lean)) -
                       truck.eyes;
    return truck.eyes.y + way.y / way.z * (DashboardFace(truck) - truck.eyes.z);
}

Cockpit CockpitOf(const CabPanels& cab) {
    const TruckShape& truck = cab.Truck();
    const float top = DashboardTop(truck), face = DashboardFace(truck);
    const float deep = cab.On(0, top, -0.05f).place.z - face;
    return {.top = top,
        .pad = face + std::min(0.28f, deep * 0.55f),
        .face = face,
        .half = truck.cab.halfWidth(truck.cabFloor + 0.3f) - 0.08f,
        .screen = [&cab, top](float u) { return cab.On(1.96f * u - 0.98f, top, -0.05f).place; },
        .wall = [&cab](float y, float z) { return cab.On(cab.AlongAt(z, y), y, -0.05f).place.x; }};
}

// A gunungan, as it stands at the beginning of every shadow play, on a foot of wood.
void AddOrnament(float3 at, Shape& shape) {
    const auto moved = shape.Move(Shifted(at) * Turned(-14, {0, 1, 0}));
    shape.look = {.colour = 0x8A5432, .roughness = 0.5f, .glow = 0.03f};
    shape.Box({0, 0.006f, 0}, {0.055f, 0.014f, 0.03f}, 0.004f);
    const Line width{{0, 0.027f}, {0.13f, 0.036f}, {0.3f, 0.042f}, {0.42f, 0.038f}, {0.56f, 0.025f},
        {0.7f, 0.014f}, {0.85f, 0.006f}, {1, 0}};
    constexpr float High = 0.13f;
    const auto leaf = [&](float size, float forward) {
        for (const int side : BothSidesOf) {
            shape.Patch({-1, 0, 1}, Steps(PiecesFor(10)), [&](float u, float v) {
                return Spot{{u * width(v) * size, 0.012f + High * (0.35f * (1 - size) + v * size),
                                side * (forward + 0.003f * (1 - std::abs(u)))},
                    Unit(float3(u * 0.5f, 0, side))};
            });
        }
    };
    shape.look = {.colour = palette::Gold, .roughness = 0.35f, .metal = 0.3f, .glow = 0.05f};
    leaf(1, 0);
    shape.look = {.colour = 0xA8323A, .roughness = 0.5f, .glow = 0.05f};
    leaf(0.78f, 0.002f);
    shape.look = {.colour = palette::Gold, .roughness = 0.35f, .glow = 0.05f};
    shape.Box({0, 0.05f, 0}, {0.005f, 0.065f, 0.015f}, 0);  // the tree of life
    for (const auto& [height, wide] :
        {std::pair(0.045f, 0.038f), std::pair(0.062f, 0.028f), std::pair(0.078f, 0.016f)})
        shape.Box({0, height, 0}, {wide, 0.005f, 0.014f}, 0);
}

}  // namespace

std::vector<DialPlace> DialsOf(const TruckShape& truck) {
    return DialsAt({truck.eyes.x, DialsHeight(truck), DashboardFace(truck)});
}

void AddDashboard(const CabPanels& cab, Shape& shape) {
    const TruckShape& truck = cab.Truck();
    const Cockpit cockpit = CockpitOf(cab);
    const Cockpit::Looks looks = LooksOf(truck);
    cockpit.Draw(shape, looks);
    const float3 dials(truck.eyes.x, DialsHeight(truck), cockpit.face);
    AddInstruments(shape, dials, truck.figures.mostRpm, looks.pad,
        std::max(dials.y - cockpit.top, 0.075f) + 0.07f);

    const float radio = truck.eyes.x - 0.54f, end = cockpit.half - 0.12f;
    AddRadio(shape, cockpit.At(radio, 0.05f));
    for (const float x : {-end, radio + 0.2f, end})
        AddVent(shape, cockpit.At(x, 0.045f), {0.13f, 0.065f});
    AddOrnament({radio + 0.12f, cockpit.top, cockpit.screen(0.5f).z - 0.11f}, shape);
}
