#pragma once

#include "engine/scenes/Scenes.h"

// The place that a text file describes, with traffic on its lanes and a truck to drive. The
// environment names the file as PLACE; without one it is pass.txt. N turns day into night.
void BuildPlace(Scene& scene);
std::vector<Asset> PlaceAssets();
