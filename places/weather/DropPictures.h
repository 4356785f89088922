#pragma once

#include "engine/drawing/Material.h"

Ref<Material> RainStreak();
Ref<Material> RainSplash();
Ref<Material> SprayDrop();  // off a wheel
Ref<Material> SprayMist();
Ref<Material> Smoke();  // takes its colour from each puff
