#pragma once

#include "engine/drawing/MeshData.h"

// A lap of 1.3 km through hills: a straight, a climb with a hairpin, and bends on the way down.
class Track {
public:
    static const std::vector<float3>& Line();  // its middle, a point for every metre
    static float3 Lane(size_t at);             // the middle of the left lane
    static size_t Nearest(float3 place);

    // Beside the long straight, where one learns to reverse.
    static constexpr float BaysWest = -122, BaysEast = -104, BaysHalfLength = 42;
    static float FromBays(float2 place);  // metres; 0 on them

    static MeshData MakeRoad();
    static MeshData MakeLand();
};
