#pragma once

#include <array>

// Driving without a job, at an hour of the player's choice. Some modes are unlocked by an advert.
struct PlayMode {
    const char* key;  // as the preferences know it
    const char* name;
    float hour;
    bool timePasses = false;
    bool isFree = false;
    const char *scene = "Play", *gameType = "Offline";

    bool Unlocked() const;
    void Play() const;     // leaves the menu
    void WatchAd() const;  // and then it starts by itself
};
// TX
constexpr std::array<PlayMode, 6> PlayModes{{
    {"Normal", "Time passes", 9.5f, true, true},
    {"Day", "Noon", 12, false, true},
    {"Night", "Night", 21},
    {"Sunset", "Sunset", 17.5f},
    {"Sunrise", "Sunrise", 6.5f},
    {"Extreme", "Mountain road", 9.5f, false, false, "Extreme", "Extreme"},
}};
