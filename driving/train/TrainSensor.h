#pragma once

#include "driving/train/TrainController.h"
#include "engine/physics/Physics.h"

// Keeps a locomotive from running into the train ahead of it. It looks along the rails, so a bend
// hides nothing.
class TrainSensor : public Component {
public:
    static constexpr int Order = -10;  // before the locomotive moves, and after its driver

    float lookAhead = 25, radius = 1.2f, safeGap = 6;  // metres, from the locomotive's middle
    float followSpeedFactor = 0.98f;
    uint32_t playerLayerMask = Among().layers;

    bool hasTrainAhead = false;
    float aheadDistance = -1;

    void OnCreate() override;
    void OnFrame(float) override;

private:
    const TrainController* Look();  // at the next train; none if the way is free

    Ref<TrainController> train;
};
