/*
 * Tells the traffic once a frame where customers' cars and whoever is on foot are, and tells the
 * customers' side where the traffic's cars are. Both lists are emptied and filled anew, so nothing
 * stale stays in them. Half lengths are measured once at the start and matched to the cars by
 * index, so the list of cars must keep its size and order afterwards.
 */
#include "car_wash/forecourt/SharedRoad.h"

#include "engine/physics/BoxCollider.h"

void SharedRoad::OnStart() {
    constexpr float UsualHalfLength = 2.35f;
    for (const Ref<Object>& car : traffic->cars) {
        const auto* box = car->Below<BoxCollider>(Find::All);
        halfLengths.push_back(box ? box->size.z / 2 : UsualHalfLength);
    }
    queue->roadFree = [this](float x) {
        traffic->RequestGateHold(x);
        return traffic->GateClear(x, queue->roadLaneZ);
    };
}

void SharedRoad::OnFrame(float) {
    using Car = CustomerVehicleController;
    traffic->Extra.clear();
    for (const Ref<Car>& car : Car::Active) {
        if (car->state == Car::QueueState::Pooled) continue;
        // Whoever waits in the bend at the gate still has his tail on the road.
        for (const float offset : {0.0f, car->RearOffset()}) {
            const float3 place = car->Owner().ToWorld({0, 0, offset});
            // A point beyond roadZ, up in the forecourt, holds nobody.
            if (place.z < car->roadZ) traffic->Extra.push_back(place);
        }
    }
    // They stop for whoever stands at the kerb.
    if (Car::OnFoot) traffic->Extra.push_back(*Car::OnFoot);
    Car::OnRoad.clear();
    for (size_t i = 0; i < traffic->cars.size(); ++i)
        Car::OnRoad.push_back(
            {traffic->cars[i]->Position(), traffic->cars[i]->Forward(), halfLengths[i]});
}
