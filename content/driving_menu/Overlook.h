#pragma once

#include "engine/scenes/Scenes.h"

// A haulier's yard below the rice terraces, around the turntable at the origin. It is good to look
// at from all sides, as the player turns the view.
std::vector<Asset> OverlookAssets();
void PlaceOverlook(Scene& scene);
constexpr float TurntableRadius = 8.8f;
