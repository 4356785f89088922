#pragma once

#include "engine/physics/Vehicle.h"

// What a vehicle throws on the ground, its shade or its light. It lies on the road while the body
// leans.
class GroundShade : public Component {
public:
    static constexpr int Order = 95;  // after the vehicle, before whoever looks at it

    Ref<Vehicle> vehicle;

    void OnCreate() override;
    void OnLate(float) override;

private:
    float3 place{0};  // on the vehicle, as it was built
    quat turn{1, 0, 0, 0};
};
