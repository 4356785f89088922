#pragma once

#include "engine/base/Math.h"

#include <vector>

// What one can't walk through in the town, seen from above: walls, stalls, posts, trunks, parked
// motorcycles.
class Obstacles {
public:
    Obstacles();  // all that vehicles run into; the town's meshes have to be there

    void Add(float2 place, float radius);  // somebody who stands there
    bool Free(float2 place, float radius) const;

private:
    struct Box {
        float2 corner, along, across;  // two sides of it, as units
        float2 size;
    };
    void Add(const Box& box);

    static constexpr float Square = 12;
    static constexpr int2 Squares{230, 190};
    static int2 SquareOf(float2 place);

    std::vector<Box> boxes;
    std::vector<std::vector<uint32_t>> map;
};
