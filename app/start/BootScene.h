#pragma once

#include "engine/scenes/Scenes.h"

// The first scene of every mode, for its scene table. It brings what stays for the whole run, and
// leaves for the menu as soon as the player sees something.
void BuildBoot(Scene& scene);
std::vector<Asset> BootAssets();
