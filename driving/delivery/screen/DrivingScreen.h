#pragma once

#include "engine/canvas/Box.h"

class CargoManager;
class DriveCamera;
class GameManager;
class JobManager;
class Vehicle;

// What the driver of a truck sees over the road, and what comes up when he rests or arrives.
struct DrivingScreen {
    GameManager& game;
    JobManager& job;
    CargoManager* cargo;  // none for who only drives about
    Vehicle& vehicle;
    DriveCamera& eye;
    std::function<void()> nextView;  // of whoever drives or walks

    Box& Build();  // answers the row of buttons in the corner, for whoever has one more

private:
    Box& AddControls(Box& screen);
    void AddHint(Box& wheel);
    Box& AddCorner(Box& controls);
    void AddWallet(Box& controls);
    void AddJob(Box& controls);
    void AddFinish(Box& screen);
    void AddWayBack(Box& screen);
};

// The button and the panel that it brings, for any vehicle. So does Escape. The panel tells the
// keys of whoever drives, or walks, in two lines.
struct KeyHelp {
    const char *first, *second;
};
// TX
constexpr KeyHelp TruckKeys{
    "Arrows drive, space brakes, C changes the view, L lights, Q and E blink, F gets out",
    "H horn, K high beam, Z hazard lights, X and V look aside"};
constexpr KeyHelp TrainKeys{
    "Up and down move the lever, space brakes, R reverses", "C changes the view"};
constexpr KeyHelp WalkKeys{
    "W, A, S and D walk, shift runs, space jumps, C changes the view, F gets in",
    "Drag with the mouse to look around"};

void AddPause(Box& controls, GameManager& game, const KeyHelp& keys = TruckKeys);
