#pragma once

#include "tools/autopilot/Route.h"

#include <span>

// What the autopilot asks of the vehicle.
struct Controls {
    float steer = 0;     // -1 to 1, to the right
    float throttle = 0;  // -1 to 1; below 0 it drives backwards
    float brake = 0;     // 0 to 1
};

// What stands or drives ahead, in metres; infinite if there is nothing.
struct Obstacles {
    float vehicle = INFINITY, vehicleSpeed = 0;  // km/h
    float redLight = INFINITY, crosswalk = INFINITY, building = INFINITY;
    float bend = INFINITY;   // a sharp one
    float yield = INFINITY;  // where it lets others cross, as at a red light
    float StopLine() const { return std::min(redLight, yield); }
};

// How fast to drive, and how hard to press the pedals for that. A foot is gentle on a free road,
// patient behind others, and firm before a red light. Speeds are km/h.
class Pace {
public:
    static constexpr float BaseGap = 7;

    bool following = false, emergency = false;
    float followGap = BaseGap;

    static float ScanLength(float speed);  // how far ahead bends count
    static float CornerSpeed(float top, float speed, std::span<const Route::Bend> bends);
    static float FinishSpeed(float top, float away);

    // `closesIn` on a vehicle that it is about to overtake.
    float Target(float limit, float speed, const Obstacles& ahead, bool closesIn);
    void Press(Controls& controls, float speed, float target, const Obstacles& ahead, bool closesIn,
        float dt);
    void Forget() { *this = {}; }

private:
    Controls Follow(float speed, const Obstacles& ahead, bool closesIn, float dt);

    bool holds = false;   // off the throttle, after braking behind somebody
    float sinceFree = 0;  // seconds that the way has been free again
};
