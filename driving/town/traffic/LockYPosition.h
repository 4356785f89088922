#pragma once

#include "engine/objects/Object.h"

// Keeps an object from sinking below a height.
class LockYPosition : public Component {
public:
    float minY = 0;
    bool autoAdjust = true;

    void OnPhysics(float) override {
        float3 place = Owner().Position();
        if (!autoAdjust || place.y >= minY) return;
        place.y = minY;
        Owner().SetPosition(place);
    }
};
