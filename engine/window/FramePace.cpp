#include "engine/window/FramePace.h"

#include <algorithm>
#include <thread>

float FramePace::Wait(int frameRate) {
    // A frame that comes late makes the next one shorter, or the rate would be a little lower than
    // the target. More than one frame is never caught up.
    const auto apart = std::chrono::duration_cast<Time::duration>(
        std::chrono::duration<double>(1.0 / frameRate));
    due = std::max(due + apart, Time::now() - apart);
    std::this_thread::sleep_until(due);

    const Time::time_point now = Time::now();
    const std::chrono::duration<float> passed = now - last;
    last = now;
    return passed.count();
}
