#pragma once

#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// What is left of houses and trees where the blocks themselves are gone: roofs, walls and crowns.
// So the town ends where it ends, also for who looks down on it from above.
std::vector<Asset> SkylineAssets();
void PlaceSkyline(Object& parent, const Object& town);  // which has the blocks
