#pragma once

#include "engine/scenes/Scenes.h"

// The car wash by the road: customers come, are washed and leave.
void BuildAutoWash(Scene& scene);
// The owner's office, with a view of all that. It needs the same assets.
void BuildWashOffice(Scene& scene);
std::vector<Asset> AutoWashAssets();
