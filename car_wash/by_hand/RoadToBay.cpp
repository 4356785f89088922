/*
 * Drives the bay's car with the same controller that the customers' cars use. Fetch and SeeOff
 * each start a routine that joins straight pieces and arcs into a path, waits for a gap and then
 * sets stops and states. Arrived only tells whether the last Come has ended.
 */
#include "car_wash/by_hand/RoadToBay.h"

namespace {

constexpr float3 Right{1, 0, 0}, Ahead{0, 0, 1};

// The driver is added on a car's first visit and reused on later ones.
CustomerVehicleController& DriverOf(VehicleDirtController& car) {
    auto* driver = car.Get<CustomerVehicleController>();
    if (driver) return *driver;
    driver = &car.Owner().Add<CustomerVehicleController>();
    driver->dirt = car;
    driver->Init();
    return *driver;
}

}  // namespace

void RoadToBay::Fetch(VehicleDirtController& car) {
    // Set before the routine starts, so that Arrived can't still answer for the visit before.
    coming = true;
    Start(Come(DriverOf(car)));
}

Routine RoadToBay::Come(Ref<Car> car) {
    const float lane = queue->roadLaneZ;
    const float3 garage = entryPoint->Position();
    std::vector<float3> way{{queue->spawnX, 0, lane}};
    AddArc(way, {inX, 0, lane}, Right, Ahead, 6);
    AddArc(way, {inX, 0, garage.z}, Ahead, Right, 5);
    way.push_back(garage);
    co_await Until([this] { return !queue->EntranceBlocked(); });
    const CarPath path(way);
    car->Owner().SetActive(true);
    car->SetPath(path, 0, path.Length());
    car->state = Car::QueueState::Arriving;
    co_await Until([car] { return car->AtStop(); });
    car->state = Car::QueueState::Pooled;  // from now on the bay drives it
    coming = false;
}

void RoadToBay::SeeOff(VehicleDirtController& car) {
    Start(Leave(DriverOf(car)));
}

Routine RoadToBay::Leave(Ref<Car> car) {
    constexpr float BeforeRoad = 9, CrossesWithin = 12;
    const float lane = queue->roadLaneZ, x = queue->exitX;
    const float3 garage = exitPoint->Position();
    std::vector<float3> way{garage};
    AddArc(way, {x, 0, garage.z}, Right, -Ahead, 4);
    AddArc(way, {x, 0, lane}, -Ahead, Right, 6);
    way.push_back({queue->despawnX, 0, lane});
    const CarPath path(way);
    // The car comes out towards smaller z, so lane + 9 lies before the road, and there it stops
    // first.
    const float road = path.ProjectS({x, 0, lane + BeforeRoad});

    co_await Until([this, car] { return WayOutFree(*car); });
    car->SetPath(path, 0, road);
    car->state = Car::QueueState::Exiting;
    // Without a roadFree callback the road counts as free.
    const auto free = [this, x] { return !queue->roadFree || queue->roadFree(x); };
    co_await Until([car, free] { return car->AtStop() && free(); });
    car->SetStop(path.Length());
    // It asks until it is on the road, or traffic would drive on.
    co_await Until([car, free, road] {
        // Only the asking matters here. The answer is dropped, as the car already has its new
        // stop.
        free();
        return car->PathS() > road + CrossesWithin;
    });
    co_await Until([car] { return car->AtStop(); });
    car->Despawn();
}

// Whoever comes from the machines goes first.
bool RoadToBay::WayOutFree(const Car& car) const {
    // From z = -47.6 it minds leaving cars between -53.6 and -27.6. The asking car becomes Exiting
    // only after this wait, so it doesn't block itself.
    constexpr float Beside = 3, Upstream = 20, Downstream = 6;
    const float z = car.Owner().Position().z;
    return std::ranges::none_of(Car::Active, [&](const Ref<Car>& other) {
        const float3 place = other->Owner().Position();
        return other->state == Car::QueueState::Exiting &&
               std::abs(place.x - queue->exitX) < Beside && place.z > z - Downstream &&
               place.z < z + Upstream;
    });
}
