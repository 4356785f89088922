#pragma once

#include "bus_company/bodywork/CorvaCabinSet.h"
#include "content/buses/BusPanels.h"

// What is seen through the glass, by night above all.
struct BusCabin {
    Shape shell, seats, ceiling, lights, dashboard;
    Shape crewSeats;  // beside the driver, folded away while nobody sits there

    explicit BusCabin(const BusPanels& panels);

private:
    void AddCeiling(const BusShape& bus);
    void AddCockpit(float3 steer);
};

// What the player has before him when he drives himself, seen from the steering wheel. It takes the
// place of the plain dashboard, which is all that others see.
MeshData BusCockpit();
constexpr float3 CockpitDials{0, 0, 0.23f};
MeshData BusFrames(const BusShape& bus);  // of the windows round him

// Where the hips of those are who sit in it.
CorvaCabinSet SeatsIn(const BusShape& bus);

// Where one stands after the steps behind the door, beside the driver.
float3 StairsTop(const BusShape& bus);

// Where the driver's hands are: the middle of the steering wheel.
float3 SteerPlace(const BusShape& bus);
