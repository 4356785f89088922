#pragma once

#include "content/town/houses/Houses.h"

// What stands beside the streets, by rule: the places of the plan, shops along the main streets,
// homes in the side lanes, stalls at corners, and whatever grows where nobody builds.
struct Plot {
    mat4 pose;  // of the middle of its front edge; it looks along z
    float2 size;
    float2 middle;
    uint32_t seed;
    bool beside;  // a street; what lies farther back needs no details, however near one comes
    std::function<void(Block& block, uint32_t seed)> add;
};
const std::vector<Plot>& Plots();

// Where cargo is brought to or fetched from. Their order is that of the plan.
struct CargoPlace {
    std::string_view name;
    float3 bay;  // the truck stands there
    float heading;
    float3 gate;  // in its lane, where it turns in
    float gateHeading;
    float3 kerb;  // over which it drives there
    mat4 yard;    // as a plot's pose
    float2 size;
};
const std::vector<CargoPlace>& CargoPlaces();

// The empty boards beside the roads; see Billboards.h.
const std::vector<mat4>& BillboardPlaces();
