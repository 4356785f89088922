#pragma once

#include "driving/train/TrainController.h"

#include <array>

// The levers and dials before the driver show what the train does.
class CabDesk : public Component {
public:
    Ref<Object> throttle, brake;         // levers
    std::array<Ref<Object>, 4> needles;  // speed, power, air for the brakes, engine

    void OnStart() override { train = Owner().Above<TrainController>(); }
    void OnFrame(float dt) override;

private:
    Ref<TrainController> train;
    std::array<float, 4> shown{};
};
