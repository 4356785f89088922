#pragma once

#include "engine/scenes/Scenes.h"

// Rails on the railway's bed, and a level crossing with its trains wherever a street crosses them.
void AddTownRailway(Scene& scene);
std::vector<Asset> TownRailwayAssets();
