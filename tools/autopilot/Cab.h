#pragma once

#include "engine/objects/Object.h"

class DemoAutoDriver;
class DriveCamera;
class Pedal;
class Setir;
class TransmissionManager;

// What one sees of the autopilot in the cabin and on the screen: wheel, pedals, gear and the
// driver's head.
class Cab {
public:
    explicit Cab(DemoAutoDriver& driver) : driver(driver) {}

    bool reverse = false;  // the gear that was last chosen

    void ChooseGear(float throttle);
    void Show(float dt);  // after everything else of the frame
    void Release();

private:
    void Find();
    void TurnWheel(float dt);
    void PressPedals();
    void Glance();

    DemoAutoDriver& driver;
    Ref<Setir> wheel;
    Ref<Pedal> gas, brake;
    Ref<TransmissionManager> gears;
    Ref<DriveCamera> eye;
    float shownAngle = 0;
};
