#include "vehicles/driving/VehicleInput.h"

#include "engine/device/Input.h"

void VehicleInput::OnFrame(float dt) {
    constexpr float SteerPerSecond = 3, PedalPerSecond = 3, BrakePerSecond = 6, LeverPerSecond = 10;
    Steer = MoveTowards(Steer, Input::Axis("Horizontal"), SteerPerSecond * dt);
    Accell = MoveTowards(Accell, Input::Axis("Vertical"), PedalPerSecond * dt);
    Brake = MoveTowards(Brake, Input::Held(Key::Space), BrakePerSecond * dt);
    Handbrake = MoveTowards(Handbrake, Input::Held(Key::Shift), LeverPerSecond * dt);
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
