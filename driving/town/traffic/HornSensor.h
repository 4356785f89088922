#pragma once

#include "engine/sound/SoundSource.h"

// Sounds a horn while something is close ahead.
class hornSensor : public Component {
public:
    Ref<Object> raycastPoint;  // looks ahead
    uint32_t layerMask = ~0u;
    Ref<SoundSource> horn;
    float lentgh = 8;  // metres

    void OnFrame(float dt) override;

private:
    float waitingTime = 0;  // seconds until it may sound again
};
