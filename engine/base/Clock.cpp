/*
 * Keeps two running times in one shared state that Step moves on: real seconds, and the same
 * seconds multiplied by the scale. The dates come from the system clock until Hold is called;
 * after that they are the held moment plus the real time stepped since. SinceStart changes its
 * source in the same way.
 */
#include "engine/base/Clock.h"

#include <chrono>
#include <ctime>
#include <optional>

namespace {

struct State {
    double frameTime = 0, time = 0;
    double realFrameTime = 0, realTime = 0;
    double scale = 1;
    int64_t frameNumber = 0;
    std::optional<Date> heldAt;
    int minutesAheadOfUtc = 0;
};
State now;

const auto start = std::chrono::steady_clock::now();

}  // namespace

void Clock::Step(double seconds) {
    now.realFrameTime = seconds;
    now.realTime += seconds;
    // The scale in force now covers the whole step, so a SetScale counts from the next Step on.
    now.frameTime = seconds * now.scale;
    now.time += now.frameTime;
    now.frameNumber++;
}

float Clock::FrameTime() {
    return float(now.frameTime);
}
double Clock::Time() {
    return now.time;
}
float Clock::RealFrameTime() {
    return float(now.realFrameTime);
}
double Clock::RealTime() {
    return now.realTime;
}
int64_t Clock::FrameNumber() {
    return now.frameNumber;
}

double Clock::SinceStart() {
    if (now.heldAt) return now.realTime;
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

float Clock::Scale() {
    return float(now.scale);
}
void Clock::SetScale(float scale) {
    now.scale = scale;
}

int64_t Clock::UtcTicks() {
    // After Hold and Step(90) this adds 1.5 minutes.
    if (now.heldAt) return now.heldAt->AddMinutes(now.realTime / 60).Ticks();
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, Date::TicksPerSecond>>;
    const auto sinceUnix = std::chrono::system_clock::now().time_since_epoch();
    return Date::UnixStart + std::chrono::duration_cast<Ticks>(sinceUnix).count();
}

Date Clock::Utc() {
    return Date::FromTicks(UtcTicks());
}

Date Clock::Local() {
    if (now.heldAt) return Utc().AddMinutes(now.minutesAheadOfUtc);
    const time_t seconds = std::time(nullptr);
    tm local{};
    localtime_r(&seconds, &local);
    // tm_gmtoff is in seconds east of UTC: seven hours are 25200, or 420 minutes.
    return Utc().AddMinutes(double(local.tm_gmtoff) / 60);
}

void Clock::Hold(Date utc, int minutesAheadOfUtc) {
    // Fields not named here fall back to their defaults, so both times and the frame number return
    // to 0 and the scale to 1.
    now = {.heldAt = utc, .minutesAheadOfUtc = minutesAheadOfUtc};
}
