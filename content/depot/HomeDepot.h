#pragma once

#include "engine/scenes/Scenes.h"

// The company's home depot, as a scene for a scene table.
void BuildHomeDepot(Scene& scene);
std::vector<Asset> HomeDepotAssets();
