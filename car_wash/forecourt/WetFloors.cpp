#include "car_wash/forecourt/WetFloors.h"

#include "engine/drawing/Weather.h"
#include "engine/objects/Scene.h"

void WetFloors::OnFrame(float dt) {
    waters.resize(machines.size());
    for (size_t bay = 0; bay < waters.size(); ++bay)
        Spread(bay, dt);
    if (shown != Wet()) Show();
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

std::vector<float4> WetFloors::Wet() const {
    std::vector<float4> wet;
    for (size_t bay = 0; bay < waters.size(); ++bay) {
        const float3 middle = machines[bay]->Owner().Position();
        wet.push_back({middle.x - halfWidth, middle.z + waters[bay].south, middle.x + halfWidth,
            middle.z + waters[bay].north});
    }
    for (const auto& other : others)
        wet.push_back(other());
    std::erase_if(wet, [](const float4& area) { return area.x >= area.z || area.y >= area.w; });
    std::ranges::sort(wet, {}, &float4::y);
    return wet;
}

// The dry ground in rectangles: strips from north to south, each without what is wet in it.
void WetFloors::Show() {
    constexpr float Far = 10'000, Wettest = 0.9f, Pools = 0.9f;
    shown = Wet();
    Weather& weather = Owner().GetScene().Settings<Weather>();
    weather.roofs.clear();
    weather.wet = shown.empty() ? 0 : Wettest;
    weather.pools = shown.empty() ? 0 : Pools;
    std::vector<float> edges{-Far, Far};
    for (const float4& area : shown)
        edges.insert(edges.end(), {area.x, area.z});
    std::ranges::sort(edges);
    for (size_t i = 1; i < edges.size(); ++i) {
        const float west = edges[i - 1], east = edges[i];
        if (west == east) continue;
        float south = -Far;
        for (const float4& area : shown) {
            if (area.x >= east || area.z <= west) continue;
            if (area.y > south) weather.roofs.push_back({west, south, east, area.y});
            south = std::max(south, area.w);
        }
        weather.roofs.push_back({west, south, east, Far});
    }
}
