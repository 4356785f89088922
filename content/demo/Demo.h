#pragma once

#include "engine/scenes/Scenes.h"

// The first scene of the demonstration, for a scene table.
void BuildMenu(Scene& scene);
std::vector<Asset> MenuAssets();
