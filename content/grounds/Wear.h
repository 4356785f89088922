#pragma once

#include "content/shapes/Shape.h"

// What years leave on asphalt. The asphalt itself has one calm colour; only these have edges, so
// they read as age and not as camouflage. All lie flat on the ground and are for the "ground"
// material.

// Cut out, filled anew and sealed with tar. Looks along `heading`, as seen from above.
void AddRepair(Shape& shape, float2 centre, float2 size, float heading);

// A crack that somebody poured tar into.
void AddSealedCrack(Shape& shape, float2 from, float heading, float length, uint32_t seed);

// Broken down to the gravel, and the last rain's mud in it.
void AddPothole(Shape& shape, float2 centre, float radius, uint32_t seed);

// Polished dark by tyres: both wheels of all who drive from one point to the other. Fades into
// `asphalt` at its edges.
void AddTyreTracks(Shape& shape, float2 from, float2 to, uint32_t asphalt);

// Where an engine drips.
void AddOil(Shape& shape, float2 centre, float2 reach, uint32_t asphalt);
