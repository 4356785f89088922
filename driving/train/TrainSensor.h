#pragma once

#include "driving/train/TrainController.h"
#include "engine/physics/Physics.h"

// Keeps a locomotive from running into the train ahead of it.
class TrainSensor : public Component {
public:
    float lookAhead = 25, radius = 1.2f, safeGap = 6;  // metres
    float followSpeedFactor = 0.98f;
    uint32_t playerLayerMask = Among().layers;

    bool hasTrainAhead = false;
    float aheadDistance = -1;

    void OnCreate() override;
    void OnFrame(float) override;

private:
    Ref<TrainController> train;
};
