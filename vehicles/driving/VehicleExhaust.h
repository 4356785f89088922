#pragma once

#include "engine/particles/Particles.h"

class SoundSource;

// The smoke of a diesel that works: a haze under the accelerator, a cloud when it revs high, and
// none while it changes up. Who has chosen so in the settings gets a flame and a bang then.
class VehicleExhaust : public Component {
public:
    float rpmThreshold = 1600;                    // from here on it smokes thickly
    float thinEmission = 12, thickEmission = 30;  // puffs a second
    float shiftDelay = 0.2f;                      // seconds
    float backfireDuration = 0.1f;

    static constexpr const char *Backfire = "Backfire", *Bang = "Sounds/Backfire";  // preference, sound

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    Ref<Particles> smoke, flame;
    Ref<SoundSource> bang;
    int lastGear = 0;
    float shiftLeft = 0, flameLeft = 0;
};
