#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// Roofs stand with the middle of their eaves at the origin, and their ridge runs along x.
struct Roof {
    float width, depth;  // at the eaves
    float rise;
    uint32_t colour = palette::Tiles;
    uint32_t seed = 7;  // of the tiles' tints
};

// Laid in courses of tiles: each is a thin step, so that the sun draws the lines.
void AddHipRoof(Shape& shape, const Roof& roof, float ridge, float course = 0.3f);

// That of the old halls of Java, simplified: a steep roof rises out of a flat one. `width` and
// `depth` are those of the walls.
void AddJogloRoof(Shape& shape, float width, float depth);
constexpr float JogloEaves = 1.1f;  // how far it reaches over the walls

// Painted metal sheets with a rib where they meet. `rust` of them have seen better days.
void AddSheetRoof(Shape& shape, const Roof& roof, float rust = 0);

// The wall under such a roof, at its end. Looks along z; its lower edge lies at the origin.
void AddGable(Shape& shape, float width, float rise, uint32_t colour);
