#pragma once

#include "car_wash/forecourt/RolloverWashController.h"
#include "car_wash/forecourt/VehicleQueueManager.h"
#include "car_wash/forecourt/WashPlace.h"
#include "places/light/CarWashLighting.h"
#include "places/traffic/CarWashTraffic.h"

// The car wash as it stands by the road, with its bays, all that its owner can build, and the
// traffic that passes. Customers and screens come later.
struct PlacedWash {
    Object& place;
    Object& assets;  // what he can build, by its id
    WashPlace& shown;
    std::array<RolloverWashController*, VehicleQueueManager::Bays> machines{};
    CarWashLighting* lighting = nullptr;
    CarWashTraffic* traffic = nullptr;

    Object& Built(const std::string& id) const { return *assets.Child(id + "/Built"); }
};
PlacedWash PlaceWash(Scene& scene, Object& business);

// Who is there without a car to wash: guests, players, passers-by and those who work.
void AddPeople(Scene& scene, const PlacedWash& wash);
