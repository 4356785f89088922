#pragma once

#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// A board on two posts that looks both ways along a road. Its sides show the first and the second
// picture of the AdsManager.
std::vector<Asset> HoardingAssets();
void PlaceHoarding(Object& parent, float3 place, float heading);
