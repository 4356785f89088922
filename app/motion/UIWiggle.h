#pragma once

#include "engine/canvas/Box.h"

// Shakes its box every now and then, so that the player looks there.
class UIWiggle : public Component {
public:
    float angle = 8;                                            // degrees
    float frequency = 9;                                        // a second
    float wiggleTime = 0.7f, restTime = 1.6f, startOffset = 0;  // seconds
    float scaleBoost = 0.08f;

    void OnEnable() override;
    void OnFrame(float) override;
    void OnDisable() override;

private:
    void Show(float turn, float growth);

    bool captured = false;
    float2 baseScale{1};
    float baseTurn = 0;
    float timer = 0;
};
