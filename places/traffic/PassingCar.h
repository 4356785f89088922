#pragma once

#include "engine/objects/World.h"

#include <vector>

// A car that keeps its lane and its distance.
class PassingCar {
public:
    PassingCar(Object& model, int lane, float cruise);

    // Metres to the next thing ahead. Adds up whatever is said in a frame.
    static constexpr float FreeRoad = 999;
    // Speeds up or brakes, and answers how far it has driven.
    float Drive(float room, float gap, float seconds);

    // A gate, so far before its bumper, is held for somebody. It matters only to a car that can
    // still stop with ease; the others are through in a moment.
    float RoomBeforeGate(float toGate, float gap) const;

    Ref<Object> model;
    int lane;
    float cruise, speed;  // m/s
    float halfLength;

private:
    std::vector<Ref<Object>> wheels;
};

// Somebody needs the road at a place. He says so in each frame, and it is free again soon after.
class GateHold {
public:
    void Renew();
    bool Held() const;

private:
    double until = -1;
};

// Whether a car stands in the way of who crosses there, so far before its front bumper.
bool BlocksGate(float toGate, float halfLength);
