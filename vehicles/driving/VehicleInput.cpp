#include "vehicles/driving/VehicleInput.h"

#include "engine/base/Preferences.h"
#include "engine/device/Input.h"
#include "vehicles/driving/controls/GameInput.h"
#include "vehicles/driving/controls/Setir.h"

namespace {
constexpr float Noticed = 0.01f;  // of an axis
}

VehicleInput::Raw VehicleInput::ReadRawInput() {
    const bool arrows = Preferences::GetText("Controller") == "Arrow";
    const float touch = arrows ? GameInput::steerAmount : Setir::GetInput();
    const bool touched = arrows ? std::abs(touch) > Noticed : Setir::heldByPlayer;

    const float right = Input::Axis("Horizontal"), ahead = Input::Axis("Vertical");
    const bool keys = std::abs(right) > Noticed;
    return {keys ? right : touch, std::abs(ahead) > Noticed ? ahead : GameInput::accelAmount,
        std::max(float(Input::Held(Key::Space)), GameInput::brakeAmount),
        std::max(float(Input::Held(Key::Shift)), GameInput::handbrakeAmount), touched || keys,
        keys};
}

void VehicleInput::Park() {
    Accell = Brake = 0;
    Handbrake = 1;
    parked = true;
}

void VehicleInput::OnFrame(float dt) {
    constexpr float SteerPerSecond = 3, PedalPerSecond = 3, BrakePerSecond = 6, LeverPerSecond = 10;
    const Raw raw = ReadRawInput();
    parked = parked && std::abs(raw.accel) < Noticed;
    const auto follow = [dt](float& value, float target, float perSecond, float least) {
        value = std::clamp(MoveTowards(value, target, perSecond * dt), least, 1.0f);
    };
    follow(Steer, raw.steer, SteerPerSecond, -1);
    follow(Accell, raw.accel, PedalPerSecond, -1);
    follow(Brake, raw.brake, BrakePerSecond, 0);
    follow(Handbrake, parked ? 1 : raw.handbrake, LeverPerSecond, 0);
    ShowOnWheel(raw.keysSteer);
}

// The wheel on the screen turns along with keys.
void VehicleInput::ShowOnWheel(bool keysSteer) {
    if (keysSteer) Setir::externalAngle = Steer * Setir::maxAngle;
    if (std::exchange(showsKeys, keysSteer) != keysSteer) Setir::externalControl = keysSteer;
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
    ShowOnWheel(false);
}
