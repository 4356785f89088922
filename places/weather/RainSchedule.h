#pragma once

#include "engine/base/Date.h"

#include <optional>

// When it rains, and how hard. It counts real seconds: weather does not wait for a paused game.
class RainSchedule {
public:
    RainSchedule();

    // Without a date the season does not matter. Answers whether a spell has just begun.
    bool Step(float seconds, const std::optional<Date>& date);
    void Force();
    void EndForce();

    bool Raining() const { return raining; }
    float Strength() const { return raining ? strength : 0; }  // up to 1

private:
    void Blow(float seconds);

    bool raining = false, forced = false;
    float left = 0;  // of the spell, or of the dry time
    float strength = 1;
    float gust = 1, gustLeft = 0;
};
