#pragma once

#include "engine/animation/Animator.h"

// Sits, gets up now and then to look for the bus, and sits down again.
class Sitter : public Component {
public:
    float sitsSeconds = 25, standsSeconds = 8;

    void OnFrame(float dt) override;

private:
    float passed = 0;  // in the present state
};
