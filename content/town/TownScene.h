#pragma once

#include "engine/scenes/Scenes.h"

class CarWashLighting;

// The town with its country, its light and all that stands there, but nobody who drives.
CarWashLighting& BuildTown(Scene& scene);
std::vector<Asset> TownAssets();
