#pragma once

#include <chrono>

// Keeps frames evenly apart, as the target frame rate wants them.
class FramePace {
public:
    // Waits until the next frame is due. Answers the seconds since the last one.
    float Wait(int frameRate);

private:
    using Time = std::chrono::steady_clock;
    Time::time_point due = Time::now(), last = due;
};
