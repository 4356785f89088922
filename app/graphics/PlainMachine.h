#pragma once

#include "app/graphics/CorvaGraphics.h"
#include "engine/device/Device.h"
#include "engine/drawing/Quality.h"

// For benchmarks: the same machine everywhere, without a graphics card.
inline void SetPlainMachine(int tier) {
    Device::Now().graphicsCard = false;
    CorvaGraphics::Current = CorvaGraphics::Tier(tier);
    Quality::SetLevel(tier);
}
