#pragma once

#include "engine/drawing/Material.h"

Ref<Material> RainStreak();
Ref<Material> RainSplash();
