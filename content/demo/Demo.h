#pragma once

#include "engine/scenes/Scenes.h"

// The two scenes of the demonstration, for a scene table. Both need the same assets.
void BuildMenu(Scene& scene);
void BuildPlay(Scene& scene);
std::vector<Asset> DemoAssets();
