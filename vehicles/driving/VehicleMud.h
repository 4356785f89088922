#pragma once

#include "engine/particles/Particles.h"

// Wheels throw up mud where the ground is tagged "Mud".
class VehicleMud : public Component {
public:
    float SpeedThreshold = 10;  // as the dashboard of a truck shows it

    void OnStart() override;
    void OnFrame(float) override;

private:
    std::vector<Ref<Particles>> mud;  // one for each wheel
};
