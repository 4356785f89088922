/*
 * Moves its own throttle and brake towards GameInput by a limited amount in each physics step,
 * then hands them to the train.
 */
#include "driving/train/TrainInput.h"

#include "vehicles/driving/controls/GameInput.h"

void TrainInput::OnPhysics(float dt) {
    if (!trainController) return;
    GetInput(dt);
    ApplyInput();
}

void TrainInput::GetInput(float dt) {
    // At 0.5 a second, full power takes 2 seconds to build up.
    Throttle = MoveTowards(Throttle, Clamp01(GameInput::accelAmount), accelSmooth * dt);
    Reverse = GameInput::reverse;
    Brake = MoveTowards(Brake, Clamp01(GameInput::brakeAmount), brakeSmooth * dt);
}

void TrainInput::ApplyInput() {
    trainController->SetInput(Throttle, Brake, Reverse);
}
