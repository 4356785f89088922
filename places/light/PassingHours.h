#pragma once

#include "places/light/CarWashLighting.h"

#include <functional>

// Lets the hours pass over a place: the sun climbs, wanders and sinks, morning and evening are
// warm, and after sunset the sky glows for a while. When it is night, and lamps are lit, others
// decide.
class PassingHours : public Component {
public:
    Ref<CarWashLighting> lighting;
    std::function<double()> hour;             // of the day
    float brightestSun = 140'000;             // lux
    std::function<void(Light& sun)> turnSun;  // for a place whose sun goes another way

    void OnFrame(float dt) override;
    void Show(double hour);

private:
    double shownHour = -1;
    float sinceShown = 0;
    float mirrored = 0;  // how much of a low sun's sky glossy things show
};
