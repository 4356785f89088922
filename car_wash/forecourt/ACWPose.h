#pragma once

#include "engine/animation/Animator.h"

// Somebody who stands about, slightly out of step with the others, and may turn to watch the cars.
class ACWPose : public Component {
public:
    std::string state = "Idle";
    bool faceCars = false;
    float faceRadius = 14;

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    quat rest{1, 0, 0, 0};
    float sinceLook = 0;
};
