#pragma once

#include "engine/objects/Object.h"

#include <vector>

// What the cabin of a bus body holds, told by whoever builds the bodies. All places are in the
// body's space.
struct CorvaCabinSet {
    struct Strip {
        float3 from, to;
    };
    std::string model;          // the name of the body's object
    float3 steerLocal{0};       // its steering wheel, which tells variants of one model apart
    std::vector<float3> seats;  // the hips of those who sit there
    bool beds = false;          // they lie there
    std::vector<Strip> strips;  // light under the ceiling, for a body that has none of its own

    // The nearest one of that body; none if its steering wheel is farther away than that.
    static const CorvaCabinSet* Of(const Object& steer, float within);
};
inline std::vector<CorvaCabinSet> CabinSets;
