#pragma once

#include "engine/animation/Animator.h"
#include "engine/scenes/Scenes.h"

// Who washes cars by hand: his looks, and what he can do beside standing and walking. His hands and
// feet find their places by themselves, so his clips only say how he holds himself.
Animator& AddWasher(Object& object);
std::vector<Asset> WasherAssets();
