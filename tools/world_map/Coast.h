#pragma once

#include "tools/world_map/Field.h"

#include <string>

// Land and water of the map's box, from the free outlines of Natural Earth.
struct Coast {
    // In squares: above 0 on land, below on water. Exact near the shore.
    Field inland;
    // Above 0 nearer to Indonesian land than to any other.
    Field atHome;

    // `atlas` is countries-10m.json of the package "world-atlas".
    static Coast Read(const std::string& atlas, int2 size);
};

float2 LonLat(const Field& map, int x, int y);  // of the middle of a square
