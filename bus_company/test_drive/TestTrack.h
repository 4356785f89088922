#pragma once

#include "places/light/CarWashLighting.h"

// What the scene of the test track tells whoever comes to drive there.
class TestTrack : public Component {
public:
    float3 start{0}, startAhead{0, 0, 1};
    Ref<CarWashLighting> lighting;
};
