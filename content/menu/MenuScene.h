#pragma once

#include "engine/scenes/Scenes.h"

// The title menu, as a scene for a scene table.
void BuildMenu(Scene& scene);
std::vector<Asset> MenuAssets();
