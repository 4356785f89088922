#pragma once

#include "driving/offers/RouteManager.h"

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
    bool ByRail() const { return std::string_view(scene) == "Play"; }  // the mountain has no rails
    // Leaves the menu. A train needs a way also without a job: from station to station, as chosen.
    void Play(Ref<RouteManager> way = {}) const;
    void WatchAd(Ref<RouteManager> way = {}) const;  // and then it starts by itself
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
