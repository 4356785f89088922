#pragma once

#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// The town is cut in squares of 125 m, which come and go as a whole. Each has four cells.
constexpr int2 Blocks{22, 18};
std::vector<Asset> BlockAssets();

// What shines on the ground goes below `night`.
void PlaceBlocks(Object& town, Object& night);
