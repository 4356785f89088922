/*
 * Measures the time since a stored moment in UTC, so that a change of time zone does not matter.
 */
#include "app/cloud/LastTime.h"

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"

#include <cmath>

double LastTime::HoursAgo() const {
    const auto ticks = ReadNumber<int64_t>(Preferences::GetText(key));
    const double hours = double(Clock::UtcTicks() - ticks.value_or(0)) / Date::TicksPerSecond /
                         3600;
    // A clock set back would give negative hours.
    return ticks && hours >= 0 ? hours : INFINITY;
}

void LastTime::SetNow() const {
    Preferences::SetText(key, Digits(Clock::UtcTicks()));
}
