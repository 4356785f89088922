#pragma once

#include "content/town/Walk.h"
#include "content/town_life/Obstacles.h"

// A way along one side of a street, round whatever stands on the footpath. It ends where nobody
// gets on.
struct Footway {
    float side = 1;          // 1 is the right one
    float from = 0, to = 0;  // metres along the street, either way
    float fromKerb = 1;      // where there is room
};
std::vector<float3> MakeFootway(
    const StreetNet::Piece& piece, const Footway& way, const Obstacles& obstacles);

constexpr float KerbHeight = 0.14f;
constexpr float BodyRadius = 0.27f;
