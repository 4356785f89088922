#pragma once

#include "engine/scenes/Scenes.h"

// The driving mode's menu, as a scene for a scene table.
void BuildDrivingMenu(Scene& scene);
std::vector<Asset> DrivingMenuAssets();
