#pragma once

#include "engine/animation/Animator.h"

// Keeps one piece of luggage where its owner carries it, and puts it on the floor beside their feet
// while they sit. Where there is no room for it between all the others it is not shown.
class PutDown {
public:
    static bool Sits(const Animator& owner);

    // In each frame, with the pose in which it is carried.
    void Show(Object& luggage, const Animator& owner, float dt, float3 carried, quat turn);

private:
    std::shared_ptr<const float3> room;  // taken for as long as somebody keeps it
    float down = -1;                     // 1 on the floor, 0 carried; unknown at first
    bool sat = false;
};
