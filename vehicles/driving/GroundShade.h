#pragma once

#include "engine/physics/Vehicle.h"

// The dark ground under a vehicle. It lies on the road while the body leans.
class GroundShade : public Component {
public:
    static constexpr int Order = 95;  // after the vehicle, before whoever looks at it

    Ref<Vehicle> vehicle;

    void OnLate(float) override;
};
