#pragma once

#include "engine/objects/Object.h"

class DayNightManager;
class DemoAutoDriver;
class VehicleLamp;

// Lamps, horn and signals, as somebody uses them who is used to company on the road.
class Manners {
public:
    explicit Manners(DemoAutoDriver& driver);

    void Begin();
    void End();
    void Go(float dt);
    void SignalTurns(float dt);
    void Signal(int side);  // -1 left, 0 off, 1 right
    void Hazard(bool on);

private:
    void SwitchLamps(bool anyhow);
    void Honk(float dt);
    void Flash(float dt);
    void EndFlash();

    DemoAutoDriver& driver;
    Ref<VehicleLamp> lamp;
    Ref<DayNightManager> clock;
    float nightBegins, nightEnds;  // hours; each driver has his own
    bool lit = false;              // as it last switched them
    float sinceHorn = 0, nextHorn = 0, sinceFlash = 0, nextFlash = 0;  // seconds
    int flash = 0;  // 1 and 3 are lit, 2 is the gap between them
    int signal = 0;
    int turnNode = -1;  // which is signalled
    float signalled = 0;
};
