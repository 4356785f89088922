#pragma once

#include "engine/animation/Animator.h"

// Keeps a figure's hips on a seat until its pose has settled. Then the figure just rides along.
class OnSeat : public Component {
public:
    // A place in the space of that vehicle, whose child the figure becomes.
    void Take(Object& vehicle, float3 hips);

    void OnEnable() override { settling = PosesToSettle; }
    void OnPose() override;

private:
    static constexpr int PosesToSettle = 4;
    float3 seat{0};
    int settling = PosesToSettle;
};
