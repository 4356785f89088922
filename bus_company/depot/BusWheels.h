#pragma once

#include "engine/objects/Object.h"

// Turns a bus's wheels as it drives, and steers those in front.
class BusWheels : public Component {
public:
    void OnCreate() override;
    void Roll(float metres, float steering);  // degrees, clockwise from above

private:
    struct Wheel {
        Ref<Object> object;
        quat rest;
        bool front;
    };
    std::vector<Wheel> wheels;
    float rolled = 0;  // degrees
};
