#pragma once

#include "engine/animation/Animator.h"

// Keeps a driver's hands on the steering wheel while it turns. A hand goes with the rim as far as
// it comfortably can, then lets go and takes hold anew while the other one holds on. Once the wheel
// is held still, also in a long bend, both go back to where they rest.
class DrivingHands : public Component {
public:
    Ref<Object> wheel;  // lies across its z axis, which points away from the driver
    float radius = 0.205f;

    void OnPose() override;

private:
    struct Hand {
        float held = 0;  // where on the wheel, in degrees from its own top
        float moving = 1, from = 0, to = 0;
        bool holds = false;
    };
    void Move(Side side, float seconds);
    float Top() const;  // of the wheel, in degrees clockwise from where it is when driving straight

    std::array<Hand, 2> hands;
    float lastTop = 0, heldStill = 0;  // for so many seconds
};
