#pragma once

#include "engine/physics/Chassis.h"

// The wheels of a vehicle that is only on show. They stand as they would on the road: the body
// rises and sinks, and they stay on the ground.
class StandingWheels : public Component {
public:
    void SetStance(const Chassis::Stance& front, const Chassis::Stance& rear);

    void OnCreate() override;  // it stands where it belongs by then

private:
    struct Hub {
        Ref<Object> object;
        float3 place;
        bool front;
    };
    struct Shade {
        Ref<Object> object;
        float3 place;
        quat turn;
    };
    std::vector<Hub> hubs;
    std::vector<Shade> onGround;  // what doesn't move with the body
    float3 place{0};
    quat turn{1, 0, 0, 0};
};
