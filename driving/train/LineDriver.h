#pragma once

#include "driving/train/TrainController.h"

// Drives a locomotive from one station to the next, without a player. It never hurries, and waits a
// while at each.
class LineDriver : public Component {
public:
    static constexpr int Order = -20;  // the sensor may brake harder

    std::vector<Ref<Object>> stations;  // where it stops
    float cruise = 17;                  // metres a second
    float waitSeconds = 35;

    void OnFrame(float dt) override;

private:
    std::vector<float> stops;  // their distances along the rails
    int last = -1;             // where it has stopped
    float waits = 0;
};
