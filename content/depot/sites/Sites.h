#pragma once

#include "bus_company/depot/sites/CorvaSites.h"
#include "places/light/CarWashLighting.h"

// Five branches and five rest stops, far from home and from each other. What stands at each is made
// when somebody looks.
CorvaSites& PlaceSites(Object& environment, const CarWashLighting& lighting);
