#pragma once

#include "content/buses/BusPanels.h"

// What is seen through the glass, by night above all.
struct BusCabin {
    Shape shell, seats, ceiling, lights, dashboard;

    explicit BusCabin(const BusPanels& panels);

private:
    void AddCeiling(const BusShape& bus);
    void AddCockpit(float3 steer);
};

// Where the driver's hands are: the middle of the steering wheel.
float3 SteerPlace(const BusShape& bus);
