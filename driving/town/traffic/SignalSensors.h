#pragma once

#include "driving/town/traffic/TrafficLights.h"

// The loops in the road before a crossing with signals. Nobody waits there while nobody else comes:
// a turn that nobody wants is left out, and one that all have used ends early.
class SignalSensors : public Component {
public:
    void OnStart() override;
    void OnFrame(float dt) override;

private:
    float forPeople = 0;  // seconds that they may walk
    float toNextLook = 0;
};
