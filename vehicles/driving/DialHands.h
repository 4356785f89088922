#pragma once

#include "engine/objects/Object.h"

// Turns the hands behind the steering wheel, which are the vehicle's parts "HandSpeed" and
// "HandRpm". Their z axis points away from the driver. It belongs beside the Vehicle.
class DialHands : public Component {
public:
    static constexpr float From = -135, To = 135;  // degrees, clockwise as the driver sees them
    static constexpr float OverTheRed = 1.12f;     // where that of the engine ends, of its most
    float mostSpeed = 120;                         // and that of the speed, in km/h

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    struct Hand {
        Ref<Object> shown;
        float3 built{0};  // how it lies, in degrees
        float share = 0;
    };
    static void Turn(Hand& hand, float to, float dt);

    Hand speed, rpm;
};
