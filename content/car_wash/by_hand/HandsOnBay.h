#pragma once

#include "car_wash/by_hand/BayVisit.h"
#include "engine/scenes/Scenes.h"

// The bay in which a worker washes cars by hand, with two garages from which they come and into
// which they go: 26 metres along z and 9 across. Whoever comes there may watch him: see BayVisit.
BayVisit& PlaceHandsOnBay(Object& place);
std::vector<Asset> HandsOnBayAssets();

// From the sills, as long as the car is wet.
void AddDrips(Object& car, VehicleDirtController& dirt);

// The bay alone on a lawn, to try things out. With the preference "hands_on_car" only that model
// comes, from 1; "hands_on_night" makes it night.
void BuildHandsOnBay(Scene& scene);
std::vector<Asset> HandsOnBayAloneAssets();
