#pragma once

#include "content/grounds/Floors.h"

// The forecourt as its customers drive over it: in from the road at the west, along the front of
// the bays, through one of them, and out again at the east.
namespace layout {
constexpr float BayX[] = {-6, 6, 18};
constexpr float Half = 3.4f;    // of a lane
constexpr float Kerb = -60.9f;  // where the road ends
constexpr Area In{-30 - Half, Kerb, -30 + Half, -24 - Half},
    Front{-30 - Half, -24 - Half, 18 + Half, -24 + Half},
    Behind{-6 - Half, 20 - Half, 34 + Half, 20 + Half}, Out{34 - Half, Kerb, 34 + Half, 20 - Half};
constexpr float BayFrom = -7.4f, BayTo = 7.4f;
constexpr Area Plot{-37.6f, -60.9f, 41.5f, 37};
constexpr Area Vacuums{22.6f, -16.5f, 30.6f, 13};
// Who has his car washed by hand drives round the fountain, and out with all the others.
constexpr float3 HandWash{17, 0, -47.6f};
constexpr float HandWashX = -2.5f;  // where he turns off the road
constexpr Area HandWashIn{HandWashX - 2.1f, Kerb, HandWashX + 2.9f, HandWash.z + 2},
    HandWashFront{HandWashIn.east, HandWash.z - 2, HandWash.x - 13, HandWash.z + 2},
    HandWashOut{HandWash.x + 13, HandWash.z - 2, Out.west, HandWash.z + 2};
}  // namespace layout
