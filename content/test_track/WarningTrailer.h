#pragma once

#include "engine/scenes/Scenes.h"

// Road menders have left it before the hairpin: a beacon that goes round, a panel of lamps, and
// arrows that run the way the road goes. It looks along z.
std::vector<Asset> WarningTrailerAssets();
Object& PlaceWarningTrailer(Scene& scene, float3 place, float heading, bool right);
