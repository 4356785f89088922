#pragma once

#include "vehicles/driving/controls/Pedal.h"
#include "vehicles/driving/controls/TransmissionManager.h"

class DriveCamera;

// All that drives a vehicle from the screen: steering wheel or arrows, as the player has chosen,
// pedals, gear lever, handbrake, and what turns the driver's head.
class DriveControls : public Component {
public:
    static DriveControls& Add(Box& screen, Vehicle& driven, DriveCamera& eye);

    void Release();  // whatever is held

    void OnFrame(float) override;
    void OnEnable() override { ShowSteering(); }  // the player may have chosen another one
    void OnDisable() override { Release(); }

    Ref<TransmissionManager> transmission;

private:
    void AddSteering(Box& box);
    void ShowSteering();
    void AddPedals(Box& box);
    void AddGears(Box& box);
    void AddGlances(Box& box);

    Ref<DriveCamera> eye;
    Ref<Object> arrows, wheel;
    Ref<Object> glances, stays;  // the second says that the accelerator does
    Ref<Pedal> accelerator, brake;
};
