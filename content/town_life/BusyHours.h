#pragma once

#include "driving/town/pedestrians/NPCPool.h"

class DayNightManager;

// Before work and after it the streets are full, and at three in the night they are nearly empty.
class BusyHours : public Component {
public:
    explicit BusyHours(Ref<NPCPool> people) : people(people) {}

    void OnCreate() override;
    void OnFrame(float) override { Apply(); }

private:
    void Apply();

    Ref<NPCPool> people;
    DayNightManager* clock = nullptr;
};
