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

// The button and the panel that it brings, for any vehicle. So does Escape.
void AddPause(Box& controls, GameManager& game);
