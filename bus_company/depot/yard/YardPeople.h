#pragma once

#include "bus_company/depot/yard/Mover.h"

#include <functional>

// What the yard tells and asks about people on foot and the doors of its buses. With nobody there a
// bus only keeps its times.
struct YardPeople {
    // It stands before the terminal, and its door stays open for so many seconds.
    std::function<void(const Mover&, float seconds)> unload = [](const Mover&, float) {};
    std::function<void(const Mover&)> board = [](const Mover&) {};
    std::function<void(int busUid)> boardEnd = [](int) {};
    std::function<bool(int busUid)> stillBoarding = [](int) { return false; };
    std::function<bool(int busUid)> runnerComing = [](int) { return false; };
    std::function<bool(int zebra)> onZebra;  // without it nobody minds the zebra

    std::function<void(const Mover&, bool open)> setDoor = [](const Mover&, bool) {};
    std::function<bool(const Mover&)> doorBusy = [](const Mover&) { return false; };  // not shut
    float doorSeconds = 0;  // until it is open
};
