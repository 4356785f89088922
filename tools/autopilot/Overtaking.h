#pragma once

#include "engine/objects/Object.h"

#include <array>

class DemoAutoDriver;

// Passes slower vehicles where the road is straight and the other lane free for long enough. Each
// stage looks anew, and goes back when something comes.
class Overtaking {
public:
    enum class OvertakeState { None, Approach, ChangeOut, Passing, Returning };

    explicit Overtaking(DemoAutoDriver& driver) : driver(driver) {}

    OvertakeState overtakeState = OvertakeState::None;
    float cooldown = 0;           // seconds
    float speedLimit = INFINITY;  // km/h
    bool revs = false;            // the engine, for show, before it pulls out
    float revThrottle = 0;

    void Go(float dt);
    void Reset();
    void EndRevs();
    bool ClosesIn() const;
    // Who is passed by is no obstacle any more.
    const Object* Hidden() const;
    int Side() const;  // -1 if it pulls out to the left, 1 to the right

private:
    using State = OvertakeState;
    struct Lane {
        float left;  // of the route's line
        float behind, ahead, oncoming;
    };
    void Enter(State next);
    void LookForChance(float dt);
    void Approach();
    void ChangeOut();
    void Pass();
    void Return();
    void Finish(float wait);
    void Abort(const std::string& why);

    bool Plan();
    std::string Unsafe() const;
    bool Clear(const Lane& lane);
    bool StartLaneClear() { return Clear({PassingLane(), 10, 45, oncomingClear}); }
    float OncomingWhileOut() const;
    float PassingLane() const;
    float AlongTarget() const;
    void StartRevs();
    void Rev();
    void Say(const std::string& text) const;

    DemoAutoDriver& driver;
    Ref<Object> target;
    float followed = 0, inState = 0, total = 0;  // seconds
    bool aborted = false, twoWay = true;
    float lastFrontSpeed = 0, frontBraking = 0;  // km/h, and km/h a second
    float straightNeeded = 70, oncomingClear = 110;
    std::string block;  // why the other lane is not free

    struct RevPart {
        float seconds, pause, throttle;
    };
    std::vector<RevPart> revPattern;
    float preparation = 1;  // seconds between signal and lane change
    bool inNeutral = false;
};
