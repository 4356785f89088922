#pragma once

#include "engine/scenes/Scenes.h"

// A coach to drive: arrows or WASD, space brakes, H is the handbrake, N neutral, C another view.
// With the preference "pilot" it drives by itself.
void BuildTestTrack(Scene& scene);
std::vector<Asset> TestTrackAssets();
