#pragma once

#include "engine/scenes/Scenes.h"

// The country road on which the company tries its buses, far from the depot.
void BuildTestTrack(Scene& scene);
std::vector<Asset> TestTrackAssets();
