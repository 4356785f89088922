/*
 * Counts down to a flash while heavy rain lasts, then lets its thunder come 0.8 to 3 seconds
 * later.
 */
#include "places/weather/Lightning.h"

#include "engine/base/Random.h"

void Lightning::Await() {
    next = Random::Float(15, 40);
}

bool Lightning::Step(float seconds, float rain) {
    constexpr float HeavyRain = 0.65f;
    flashed += seconds;
    thunderIn -= seconds;
    const bool thunder = thunderComes && thunderIn <= 0;
    if (thunder) thunderComes = false;

    // The countdown stands still in lighter rain, as `&&` then skips the subtraction; thunder
    // already due still comes.
    if (rain >= HeavyRain && (next -= seconds) <= 0) {
        next = Random::Float(18, 55);
        flashed = 0;
        thunderIn = Random::Float(0.8f, 3);
        thunderComes = true;
    }
    return thunder;
}

float Lightning::Light() const {
    const bool bright = flashed < 0.07f || (flashed > 0.16f && flashed < 0.22f);
    return bright ? 2.6f : 1;
}
