#pragma once

#include "car_wash/forecourt/VehicleQueueManager.h"
#include "places/traffic/CarWashTraffic.h"

// Customers share the road with everybody else: both keep their distance, and an attendant holds
// the traffic for who wants to leave.
class SharedRoad : public Component {
public:
    Ref<CarWashTraffic> traffic;
    Ref<VehicleQueueManager> queue;

    void OnStart() override;
    void OnFrame(float) override;
    void OnDestroy() override { CustomerVehicleController::OnRoad.clear(); }

private:
    std::vector<float> halfLengths;  // of the cars on the road
};
