#pragma once

#include "bus_company/depot/yard/YardTraffic.h"
#include "engine/objects/Ref.h"

class CarWashTraffic;

// The roads before and behind the depot belong to everybody: cars stop for a bus that pulls out,
// and buses see the cars.
class SharedRoads {
public:
    void Open(YardTraffic& yard);
    void Share(const Movers& buses, int speed);  // in each frame; `speed` is the company's clock's

private:
    void Hold(Leg::Exit exit) const;
    Ref<CarWashTraffic> front;
};
