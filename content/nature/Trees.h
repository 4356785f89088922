#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// Trees and shrubs, grown from a seed: the same seed gives the same tree. Leaves are seen from both
// sides and so need a material of their own, "leaf"; the wood is "solid".
struct Plants {
    Shape wood, leaves;
    float detail = 1;  // from afar, fewer and larger leaves are enough

    void AddShadeTree(float3 at, float height, uint32_t seed, uint32_t colour = palette::Leaves);
    void AddPalm(float3 at, float height, uint32_t seed);
    void AddShrub(float3 at, float3 reach, uint32_t seed);
    // As high as a knee, and clipped into one long body.
    void AddClippedHedge(float3 from, float3 to, uint32_t seed);
    // A shrub in bloom.
    void AddFlowers(float3 at, float3 reach, uint32_t seed, uint32_t colour = palette::Flowers);
};

// A tuft of it, some with flowers.
void AddTallGrass(Shape& leaves, uint32_t seed);
