#pragma once

#include "driving/train/TrainController.h"

// The driver's hands: what the levers on the screen say reaches the locomotive softly.
class TrainInput : public Component {
public:
    float accelSmooth = 0.5f, brakeSmooth = 1.2f;  // of the whole, in a second

    float Throttle = 0, Brake = 0;
    bool Reverse = false;

    void OnStart() override { trainController = Get<TrainController>(); }
    void OnPhysics(float dt) override;

    Ref<TrainController> trainController;

protected:
    virtual void GetInput(float dt);
    virtual void ApplyInput();
};
