#pragma once

#include "car_wash/forecourt/VehicleQueueManager.h"

// The way of the bay's cars: from the road into the one garage, and out of the other one back onto
// it. They mind the customers of the machines, with whom they share the road and the way out.
class RoadToBay : public Component {
public:
    Ref<VehicleQueueManager> queue;
    Ref<Object> entryPoint, exitPoint;  // in the garages
    float inX = 0;                      // where they turn off the road

    void Fetch(VehicleDirtController& car);  // along the road, up to the entry
    bool Arrived() const { return !coming; }
    void SeeOff(VehicleDirtController& car);  // from the exit, until nobody sees it any more

private:
    using Car = CustomerVehicleController;

    Routine Come(Ref<Car> car);
    Routine Leave(Ref<Car> car);
    bool WayOutFree(const Car& car) const;

    bool coming = false;
};
