#pragma once

#include "engine/scenes/Scenes.h"

// Everything that content/town/houses can build, along two streets: the shops' one of 200 m, and
// the trades' one behind it. A scene for trying things, and for measuring them.
void BuildStreet(Scene& scene);
std::vector<Asset> StreetAssets();
