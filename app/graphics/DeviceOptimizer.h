#pragma once

#include "engine/drawing/Quality.h"
#include "engine/objects/Component.h"

#include <optional>

// For a scene that chooses its drawing by the machine's memory alone.
class DeviceOptimizer : public Component {
public:
    enum class Tier { LOW, MID, HIGH };
    std::optional<Quality> low, mid, high;  // one that is not set changes nothing
    int lowRam = 3500, midRam = 6000;       // MB
    bool debugMode = true;                  // shows what is in force
    Tier currentTier = Tier::MID;

    void OnCreate() override;
    void OnDebugDraw() override;
};
