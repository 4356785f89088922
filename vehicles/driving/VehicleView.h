#pragma once

#include "engine/objects/Object.h"

class DriveCamera;
class OwnEyes;

// What moves in the cabin while somebody drives: the steering wheel, and the driver, of whom the
// player sees only arms and legs as long as he looks through his eyes. It belongs beside the
// Vehicle.
class VehicleView : public Component {
public:
    static constexpr int Order = 110;  // after DriveCamera has seen a new mode

    Ref<DriveCamera> eye;
    Ref<Object> steeringWheel;      // found by its name "Steer" if nobody sets it
    Ref<Object> Driver;             // may be missing
    float degreesOfRotation = 620;  // of the wheel, from lock to lock
    float steeringSmooth = 8;       // a second

    void OnStart() override;
    void OnFrame(float dt) override;
    void OnLate(float) override;

private:
    float3 built{0};  // how the wheel stands, in degrees
    float turned = 0;
    Ref<OwnEyes> looksThrough;
};
