#pragma once

#include "engine/canvas/WorldText.h"

#include <array>

class CorvaSim;

// The board in the terminal: which bus leaves when, and where to.
class CorvaDepartureBoard : public Component {
public:
    enum Status { Scheduled, Boarding, OnTheRoad, DayOff };
    static constexpr std::array<Colour, 4> Colours{
        {{1, 0.72f, 0.18f}, {0.35f, 1, 0.5f}, {0.45f, 0.8f, 1}, {0.6f, 0.6f, 0.6f}}};

    // Set by the scene; any may be missing.
    Ref<WorldText> title, colTime, colDest, colBus;
    std::array<Ref<WorldText>, 4> colStatus;  // one above the other, since each has its colour
    int rows = 7;

    void OnFrame(float) override;

private:
    void Write(const CorvaSim& sim);

    float untilNext = 0;
};
