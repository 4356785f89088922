#pragma once

#include "bus_company/depot/yard/Mover.h"
#include "engine/objects/Object.h"

#include <list>

class CarWashTraffic;

// Buses that leave a branch while the player looks, or come back to it. They keep clear of each
// other and of the cars on the road, and wait when the company's clock does.
class SiteDrivers {
public:
    void Leave(Object& bus, const Mover& standing);
    void Arrive(Object& bus, const Mover& wanted);  // to where `wanted` stands
    void Frame(float seconds, CarWashTraffic& road);
    void Clear() { drivers.clear(); }
    bool Leaving(const Object& bus) const;
    bool Drives(const Object& bus) const;  // or is about to

private:
    struct Driver {
        Ref<Object> bus;
        Mover mover;
        float delay;
        bool leaves;
        float3 endPlace{0}, endAhead{0, 0, 1};
        bool leavesAgain = false;  // it was sent off before it had parked
        float waited = 0;
    };
    int Waiting(bool leaving) const;
    bool Drive(Driver& driver, float seconds, const CarWashTraffic& road);
    float TargetSpeed(Driver& driver, float seconds, const CarWashTraffic& road) const;

    std::list<Driver> drivers;
};
