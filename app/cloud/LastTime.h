#pragma once

// When something was done last, over all runs of the game.
struct LastTime {
    const char* key;  // of the preference that holds it: UTC ticks as text

    double HoursAgo() const;  // without end if it never was, or lies ahead
    void SetNow() const;
};
