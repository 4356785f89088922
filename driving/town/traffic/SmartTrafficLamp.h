#pragma once

#include "engine/objects/Object.h"

// Everything below its object is there by night only.
class SmartTrafficLamp : public Component {
public:
    void OnEnable() override;
    void OnFrame(float dt) override;

private:
    void Sync();

    bool lastState = false;
    float timer = 0;
};
