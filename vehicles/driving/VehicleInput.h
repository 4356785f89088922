#pragma once

#include "engine/physics/Vehicle.h"

// Hands and feet of the player: what he asks for reaches the vehicle as fast as a foot can move.
//
// Arrows or W, A, S and D drive, space brakes, the left shift key holds the handbrake. What no key
// says, the controls on the screen do.
class VehicleInput : public Component {
public:
    float Steer = 0, Accell = 0, Brake = 0, Handbrake = 0;

    struct Raw {
        float steer, accel, brake, handbrake;
        bool steerTouched;  // by the player, in this frame
        bool keysSteer;
    };
    static Raw ReadRawInput();
    void Park();  // the handbrake holds until he drives on

    void OnFrame(float dt) override;
    void OnPhysics(float) override;
    void OnDisable() override;

private:
    void ShowOnWheel(bool keysSteer);

    bool showsKeys = false, parked = false;
};
