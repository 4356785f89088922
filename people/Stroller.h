#pragma once

#include "engine/animation/Animator.h"

// Walks to one place after the other, and passes the time at each of them. Sets off and stops while
// the feet pass each other: at any other moment they would slide over the ground.
class Stroller : public Component {
public:
    std::vector<float3> places;
    std::string walk = "Walk", wait = "Idle";
    float waitSeconds = 4;

    void OnFrame(float dt) override;
    void OnPose() override;

private:
    void Turn(float3 way, float dt);
    bool StopsNow(float distance, float dt);

    size_t next = 0;
    bool walks = false;
    Side steps = Side::Left;  // the foot that bears nothing while a walk begins or ends
    float waited = 0, turning = 0;
    float hurry = 1;  // a little longer or shorter steps, to arrive with the feet together
};
