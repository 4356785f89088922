#pragma once

#include "content/traffic/TownCar.h"

// All kinds that drive in the town: the cars, and what carries something.
const std::vector<TownCar>& TownCars();
