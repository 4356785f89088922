#pragma once

#include "content/nature/Trees.h"

// What gardeners plant where people pass.
Plants Garden();  // in as much detail as low plants deserve

// Shrubs side by side, and flowers between them.
void AddHedge(Plants& plants, float3 from, float3 to, uint32_t seed);
// Round something that deserves to be looked at.
void AddRing(Plants& plants, float3 middle, float radius, uint32_t seed);
void AddPotted(Plants& plants, float3 at, uint32_t seed);
