#pragma once

#include "engine/physics/Contact.h"

class DemoAutoDriver;

// Frees the vehicle: it brakes, backs up with its wheels turned, pulls forward and plans its way
// anew. If that does not help it is lifted back to the road.
class Recovery {
public:
    enum class RecoveryState { None, Brake, Reverse, Forward };

    explicit Recovery(DemoAutoDriver& driver) : driver(driver) {}

    RecoveryState recoveryState = RecoveryState::None;
    bool Runs() const { return recoveryState != RecoveryState::None; }

    void Reset();
    void CoolDown(float dt);
    void StartAtObstacle();  // before it has driven at all
    void BackOut();          // towards its way
    void WatchStuck(float dt);
    void WatchStandoff(float dt);  // with somebody who can't pass either
    bool LetsPass(float dt);       // it has made room, and waits
    void WatchHardStuck(float dt);
    void Go(float dt);
    void OnContact(const Contact& contact);

private:
    void Enter(RecoveryState next);
    bool CountAttempt();  // false if it was lifted instead
    void StartAtBuilding();
    float BackwardsSteer() const;  // so that it ends up facing its way
    float FreeSide() const;
    float NotAsBefore(float side);
    void TeleportToNearestNode();

    DemoAutoDriver& driver;
    float timer = 0, cooldown = 0, stuck = 0, hardStuck = 0;  // seconds
    float steer = 0;
    float standoff = 0, waits = 0, looked = 0;  // seconds
    bool makesRoom = false;
    bool stands = false;  // else it has hit somebody
    bool smart = false;   // backs up towards its way
    int attempts = 0;
    float3 waitsAt{INFINITY};
    float waited = 0;            // seconds in which it hardly got on
    float3 lastPlace{INFINITY};  // where it last backed up, and to which side
    float lastSide = 0;
};
