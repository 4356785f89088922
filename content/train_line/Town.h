#pragma once

#include "engine/scenes/Scenes.h"

// Sukarasa: a street of shops beside the railway, and another one along the road that crosses it.
void PlaceLineTown(Scene& scene);
std::vector<Asset> LineTownAssets();
