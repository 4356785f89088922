#pragma once

#include "content/sounds/maker/Track.h"

// The interface knocks on bamboo and strikes small bronze bars.
Track Click();
Track ControlClick();
Track Confirm();
Track Whoosh();
Track EarnMoney();
Track LowMoney();
Track Cash();

// Loops.
Track MenuTheme();
Track HaulierTheme();  // of the driving mode
Track DanceTune();
Track YardAmbience();
Track RainLoop();
Track RainLight();

// Songs with an end. Those of the company are played in two ways, bar for bar at the same moments.
Track FirstDepartureByDay();
Track FirstDepartureByNight();
Track TerracesByDay();
Track TerracesByNight();
Track LastPassengersByDay();
Track LastPassengersByNight();
Track SudsSong();  // of the car wash

// What one hears of an engine's size.
struct EngineKind {
    int cylinders = 6;
    float size = 1;        // small ones ring higher
    float knock = 1;       // how hard the block knocks
    float whistle = 1;     // of the turbocharger
    float mostRpm = 1800;  // where it is loudest
};
constexpr EngineKind VanEngine{4, 0.6f, 1.5f, 0, 3400}, LightEngine{4, 0.8f, 1.15f, 1.6f, 2500};

// Loops of an engine at a steady speed; load is what it pulls, from 0 to 1. The game blends them.
Track Diesel(
    float rpm, float load, float seconds = 3, const EngineKind& kind = {});  // about so long

// Of whatever one drives: the same engine from the driver's seat, the road as a loop, and something
// in the way.
Track CabinDiesel(float rpm, float load, const EngineKind& kind = {});
Track RoadNoise();
Track Thump();
Track Backfire();

Track Footstep(int number);  // 1 to 4
Track DoorSlam();

// Of the buses in the yard. The first two and the beeper are loops.
Track EngineIdle();
Track EngineGas();
Track ReverseBeep();
Track AirBrake();
Track Blinker();
Track Horn1();
Track Horn2();
Track Horn3();
Track ShortHorn();

Track Telolet(int tune);  // 1 to 9: what a musical horn plays

Track Thunder1();  // near
Track Thunder2();  // behind the hills

// Loops of the railway.
Track TrainEngine();
Track SteamEngine();
Track TrainBrake();
Track CrossingBell();

// Loops of the machine in a car wash.
Track WashMotor();
Track WashBrush();
Track WashJets();
Track WashDryer();
Track HandSponge();
Track HandCloth();

// Of a telephone; the first one is a loop.
Track Ringtone();
Track Message();
