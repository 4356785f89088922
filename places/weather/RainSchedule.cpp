/*
 * Takes turns between rain and dry time by one countdown, `left`, and lets the strength drift
 * while it rains. Step ends a phase and draws the length of the next; Blow picks the strength to
 * drift to.
 */
#include "places/weather/RainSchedule.h"

#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace {

// How much sooner the next rain comes. Half the year is the rainy season, and afternoons are
// wetter than mornings.
float Wetness(const std::optional<Date>& date) {
    if (!date) return 1;
    const int month = date->Month(), hour = date->Hour();
    const float season = month >= 5 && month <= 9 ? 0.45f : month == 4 || month == 10 ? 1 : 1.6f;
    return hour >= 13 && hour < 20 ? season * 1.5f : season;
}

float DrySeconds() {
    return Random::Float(180, 520);
}

}  // namespace

RainSchedule::RainSchedule() : left(Random::Float(40, 120)) {}

bool RainSchedule::Step(float seconds, const std::optional<Date>& date) {
    // Nothing is counted while forced, so the strength stays 1.
    if (forced) return false;
    left -= seconds;
    const bool begins = left <= 0 && !raining;
    if (begins) {
        raining = true;
        strength = Random::Float(0.45f, 1);
        left = Random::Float(70, 200);
        // Makes Blow draw a gust in this very step, not keep one from the last spell.
        gustLeft = 0;
    } else if (left <= 0) {
        raining = false;
        // On a January afternoon Wetness is 1.6 * 1.5 = 2.4, so 180 to 520 seconds shrink to 75 to
        // 217.
        left = DrySeconds() / Wetness(date);
    }
    if (raining) Blow(seconds);
    return begins;
}

void RainSchedule::Blow(float seconds) {
    constexpr float FullChangeSeconds = 12;
    gustLeft -= seconds;
    if (gustLeft <= 0) {
        gustLeft = Random::Float(18, 40);
        gust = Random::Float() < 0.45f ? Random::Float(0.8f, 1) : Random::Float(0.35f, 0.7f);
    }
    strength = MoveTowards(strength, gust, seconds / FullChangeSeconds);
}

void RainSchedule::Force() {
    forced = raining = true;
    strength = 1;
}

void RainSchedule::EndForce() {
    forced = raining = false;
    left = DrySeconds();
}
