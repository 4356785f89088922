#pragma once

#include "content/town/houses/Houses.h"

// There are thousands of them, so from afar a crown and a trunk of forty triangles have to do.
void AddGardenTree(Block& block, uint32_t seed);
void AddGardenPalm(Block& block, uint32_t seed);
void AddGardenBananas(Block& block, uint32_t seed);
