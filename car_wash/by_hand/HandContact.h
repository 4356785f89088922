#pragma once

#include "engine/base/Math.h"

// Where the hand of somebody who stands beside a car lies on it, and how far it may go to and fro.
struct HandContact {
    struct Way {
        float from = 0, to = 0;  // metres
        float Within(float place) const { return std::clamp(place, from, to); }
    };
    float3 place, normal, along, up;
    Way aside, upwards;
    float3 stand;        // for him, with no door mirror in the way of his arms
    float edge = 0;      // how far he stands from the car
    bool onTop = false;  // of the bonnet or the roof

    // The place nearest to the wanted one that he gets to: on the side before him, or from above on
    // the bonnet, the boot or a low roof.
    static HandContact Find(float3 here, float3 wanted);

private:
    static HandContact Touch(float3 here, float3 wanted);
};
