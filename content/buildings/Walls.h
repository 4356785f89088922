#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/base/Random.h"

// The middle of that outer wall of a house around the origin: `heading` 0 looks along z, 90 along
// x. What stands there looks along its own z.
mat4 OnWall(float heading, float fromMiddle);

// A window in a wall that faces z, around the origin. By night most are lit, by day all are dark.
void AddWindow(Shape& shape, float2 size, uint32_t seed);

// A board between two gold strips, around the origin. Words stand SignDepth before its back.
constexpr float SignDepth = 0.16f;
void AddSignBoard(Shape& shape, float2 size);

// Walls around a plot: plaster under a coping, with a pillar every four metres.
void AddBoundaryWall(Shape& shape, float3 from, float3 to);
// Old sheets of metal in a row, for who can't afford one yet.
void AddSheetFence(Shape& shape, float3 from, float3 to);

// A home of the neighbourhood, its front towards z. From afar a few strokes are enough; near by one
// sees the porch before its door, and shutters at its windows.
struct House {
    float width, depth;
    int storeys = 1;
    uint32_t wall = palette::Plaster, roof = palette::Tiles;
    uint32_t seed = 1;
    bool near = false;
};
void AddHouse(Shape& shape, const House& house);
// Painted as in any village. One in so many has an upper floor.
House VillageHouse(SeededRandom& random, float widest, int oneIsHigh);
