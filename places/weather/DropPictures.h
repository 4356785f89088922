#pragma once

#include "engine/drawing/Material.h"

Ref<Material> RainStreak();
Ref<Material> RainSplash();
Ref<Material> SprayDrop();  // off a wheel
Ref<Material> SprayMist();
// These take their colour from each puff.
Ref<Material> Smoke();
Ref<Material> Soot();  // for thick clouds
