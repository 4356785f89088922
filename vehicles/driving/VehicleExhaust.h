#pragma once

#include "engine/particles/Particles.h"

// The smoke of a diesel that works: a haze under the accelerator, a cloud when it revs high, and
// none while it changes up.
class VehicleExhaust : public Component {
public:
    float rpmThreshold = 1600;                    // from here on it smokes thickly
    float thinEmission = 12, thickEmission = 30;  // puffs a second
    float shiftDelay = 0.2f;                      // seconds

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    Ref<Particles> smoke;
    int lastGear = 0;
    float shiftLeft = 0;
};
