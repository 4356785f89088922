#pragma once

#include "car_wash/dirt/VehicleDirtController.h"
#include "engine/particles/Particles.h"

// Lets a car drip for as long as it is wet.
class VehicleWetnessController : public Component {
public:
    Ref<VehicleDirtController> dirt;
    Ref<Particles> drips;
    float maxDripRate = 40;  // a second

    void OnFrame(float dt) override;
};
