#pragma once

#include "engine/scenes/Scenes.h"

std::vector<Asset> GarageAssets();
void BuildGarage(Scene& scene);
