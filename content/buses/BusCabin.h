#pragma once

#include "content/buses/BusPanels.h"

// What is seen through the glass, by night above all.
struct BusCabin {
    Shape shell, seats, ceiling, lights, dashboard;
    float3 steer;  // the middle of the steering wheel

    BusCabin(const BusShape& bus, const BusPanels& panels);
};
