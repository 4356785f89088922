#include "driving/train/LineDriver.h"

void LineDriver::OnFrame(float dt) {
    constexpr float Slowing = 0.45f;  // metres a second, each second: it only lets off the power
    constexpr float There = 2.5f, Creeps = 0.3f;
    TrainController& train = *Get<TrainController>();
    if (waits > 0) {
        waits -= dt;
        return train.SetInput(0, 1, false);
    }
    if (stops.empty()) {
        for (const Ref<Object>& station : stations)
            stops.push_back(train.DistanceOf(station->Position()));
    }
    int next = -1;
    float left = std::numeric_limits<float>::max();
    for (int i = 0; i < std::ssize(stops); ++i) {
        const float way = train.WayTo(stops[i]);
        if (i != last && way >= 0 && way < left) left = way, next = i;
    }
    if (next >= 0 && left < There && train.currentSpeed < Creeps + 0.1f) {
        last = next;
        waits = waitSeconds;
        return;
    }
    const float wanted = std::min(
        cruise, std::sqrt(2 * Slowing * std::max(left - 1, 0.0f)) + Creeps);
    train.SetInput(wanted / train.speed, 0, false);
}
