#pragma once

#include "content/town/houses/Houses.h"

// Lamps, trees, poles, stalls and whatever else stands along the streets of a part of the town.
void AddStreetSide(Block& block, float2 from, float2 to);

// Where all things of a kind stand, such as AddStall. They look along z at the street.
using StreetThing = void (*)(Block& block, uint32_t seed);
std::vector<mat4> PlacesOf(StreetThing thing);
void AddRoadLamp(Block& block, uint32_t seed);
