#include "car_wash/forecourt/WetFloors.h"

#include "engine/drawing/Weather.h"
#include "engine/objects/Scene.h"

void WetFloors::OnFrame(float dt) {
    waters.resize(machines.size());
    bool changed = false;
    for (size_t bay = 0; bay < waters.size(); ++bay) {
        const Water before = waters[bay];
        Spread(bay, dt);
        changed |= before.south != waters[bay].south || before.north != waters[bay].north;
    }
    if (changed) Show();
}

void WetFloors::Spread(size_t bay, float dt) {
    constexpr float Reach = 1.3f, DryingSpeed = 0.12f;
    const RolloverWashController& machine = *machines[bay];
    Water& water = waters[bay];
    const bool dry = water.south == water.north;
    if (machine.Sprays() && machine.Owner().ActiveInScene()) {
        const float z = machine.CarriageZ(), south = std::max(z - Reach, -halfLength),
                    north = std::min(z + Reach, halfLength);
        water = {dry ? south : std::min(water.south, south),
            dry ? north : std::max(water.north, north), 0};
    } else if (!dry && (water.sinceSpray += dt) > staysSeconds) {
        water.south += DryingSpeed * dt;
        water.north = std::max(water.north - DryingSpeed * dt, water.south);
    }
}

// The dry ground in rectangles: a strip between each two floors, and both ends of each.
void WetFloors::Show() const {
    constexpr float Far = 10'000, Wet = 0.9f, Pools = 0.9f;
    Weather& weather = Owner().GetScene().Settings<Weather>();
    weather.roofs.clear();
    weather.wet = weather.pools = 0;
    float west = -Far;
    for (size_t bay = 0; bay < waters.size(); ++bay) {
        const Water& water = waters[bay];
        if (water.south == water.north) continue;
        const float3 middle = machines[bay]->Owner().Position();
        const float left = middle.x - halfWidth, right = middle.x + halfWidth;
        weather.roofs.push_back({west, -Far, left, Far});
        weather.roofs.push_back({left, -Far, right, middle.z + water.south});
        weather.roofs.push_back({left, middle.z + water.north, right, Far});
        weather.wet = Wet;
        weather.pools = Pools;
        west = right;
    }
    weather.roofs.push_back({west, -Far, Far, Far});
}
