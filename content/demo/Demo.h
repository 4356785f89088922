#pragma once

#include "engine/scenes/Scenes.h"

// The demonstration stands in for the menu, in a scene table.
void BuildMenu(Scene& scene);
std::vector<Asset> DemoAssets();

void AddMenuButton();  // leads back there from another scene
