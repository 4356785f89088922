#pragma once

#include "driving/town/streets/StreetNet.h"

// The town as it is sketched in Plan.cpp, and its streets. Everything else follows from them.
const TownPlan& PlanOfTown();
const StreetNet& Streets();

// Where a street crosses the railway.
struct LevelCrossing {
    float3 place;
    float3 alongStreet, alongTrack;
    float halfWidth;  // of the street with its footpaths
};
const std::vector<LevelCrossing>& LevelCrossings();
