#pragma once

#include "driving/train/TrainController.h"

// Shakes what one sees of a locomotive: more when it is fast, most when it brakes.
class TrainVisualEffect : public Component {
public:
    Ref<Object> loco3D;  // the visible model

    void OnCreate() override;
    void OnLate(float dt) override;

private:
    Ref<TrainController> train;
    float3 startPos{0}, smoothPos{0};
    quat startRot{1, 0, 0, 0}, smoothRot{1, 0, 0, 0};
    float t = 0;
};
