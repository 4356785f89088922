#pragma once

#include "engine/scenes/Scenes.h"

// The same truck, out of town: on the narrow road over the mountains, in the rain.
void BuildExtreme(Scene& scene);
std::vector<Asset> ExtremeAssets();
