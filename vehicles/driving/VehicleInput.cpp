#include "vehicles/driving/VehicleInput.h"

#include "engine/device/Input.h"

void VehicleInput::OnFrame(float dt) {
    constexpr float Touched = 0.01f;
    constexpr float SteerPerSecond = 3, PedalPerSecond = 3, BrakePerSecond = 6, LeverPerSecond = 10;
    const float across = Input::Axis("Horizontal"), along = Input::Axis("Vertical");
    const float steer = std::abs(across) > Touched ? across : steerAmount;
    const float pedal = std::abs(along) > Touched ? along : accelAmount;
    const float brake = std::max(Input::Held(Key::Space) ? 1.0f : 0.0f, brakeAmount);
    const float lever = std::max(Input::Held(Key::Shift) ? 1.0f : 0.0f, handbrakeAmount);

    Steer = MoveTowards(Steer, std::clamp(steer, -1.0f, 1.0f), SteerPerSecond * dt);
    Accell = MoveTowards(Accell, std::clamp(pedal, -1.0f, 1.0f), PedalPerSecond * dt);
    Brake = MoveTowards(Brake, Clamp01(brake), BrakePerSecond * dt);
    Handbrake = MoveTowards(Handbrake, Clamp01(lever), LeverPerSecond * dt);
}

void VehicleInput::OnPhysics(float) {
    Vehicle& vehicle = *Get<Vehicle>();
    vehicle.steer = Steer;
    vehicle.throttle = Accell;
    vehicle.brake = Brake;
    vehicle.handbrake = Handbrake;
}

// Whoever gets out leaves the vehicle braked.
void VehicleInput::OnDisable() {
    Steer = Accell = Brake = 0;
    Handbrake = 1;
    if (Get<Vehicle>()) OnPhysics(0);
}
