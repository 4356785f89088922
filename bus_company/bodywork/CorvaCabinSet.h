#pragma once

#include "engine/base/Math.h"

#include <string>
#include <vector>

// Where passengers sit in a bus body, told by whoever builds the bodies.
struct CorvaCabinSet {
    std::string model;          // the name of the body's object
    std::vector<float3> seats;  // the hips of those who sit there, in its space
    bool beds = false;          // they lie there
};
inline std::vector<CorvaCabinSet> CabinSets;
