#pragma once

#include "engine/base/Date.h"

#include <cstdint>

// The one clock of the game, in seconds.
class Clock {
public:
    static void Step(double seconds);  // a new frame begins, so long after the last one

    // Stand still at time scale 0.
    static float FrameTime();
    static double Time();  // since the start

    // The same, but run on at time scale 0.
    static float RealFrameTime();
    static double RealTime();

    static int64_t FrameNumber();
    static double SinceStart();  // goes on within a frame, and while no frames come

    static float Scale();
    static void SetScale(float scale);

    static int64_t UtcTicks();  // 100 ns since year 1
    static Date Utc();
    static Date Local();

    // For tests: the clock starts anew at that moment, and from now on only Step moves it.
    static void Hold(Date utc, int minutesAheadOfUtc = 0);
};
