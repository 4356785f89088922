#pragma once

#include "engine/canvas/Box.h"

// Breathes slowly, so that the player sees what to press.
class UIPulse : public Component {
public:
    float amount = 0.035f;
    float speed = 2.2f;  // radians a second

    void OnCreate() override { baseScale = Owner().LocalScale(); }
    void OnFrame(float) override;

private:
    float2 baseScale{1};
};
