#pragma once

#include "engine/drawing/MeshData.h"

// Hills upon hills, each half as high as the last. -1 to 1.
float Hills(float2 place);

// The country around a yard: hills that rise out of the haze, and volcanoes. For the "ground"
// material.
struct Land {
    float from;        // it leaves free what lies nearer to the middle,
    float length = 0;  // and so much more to the west and to the east
    std::vector<float2> volcanoes{{1900, -2900}};
    float begins = 0, ends = 1;  // which share of the round, clockwise from the north
};
MeshData MakeLand(const Land& land);
