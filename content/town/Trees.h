#pragma once

#include "content/town/houses/Houses.h"

// There are thousands of them, so from afar a crown and a trunk of forty triangles have to do.
// Those behind the houses and on the slopes get rounder ones as one comes closer.
void AddGardenTree(Block& block, uint32_t seed);
void AddGardenPalm(Block& block, uint32_t seed);
void AddGardenBananas(Block& block, uint32_t seed);
void AddForestTree(Block& block, uint32_t seed);   // one of many that stand close together
void AddUndergrowth(Block& block, uint32_t seed);  // bushes in which trees hide their feet
void AddTuft(Block& block, uint32_t seed);         // of tall grass, some with flowers
