#pragma once

#include "bus_company/sim/CorvaSim.h"

// People who run a company by simple rules. Each looks after it once a day.
using Owner = void (*)(CorvaSim& sim);

// Follows the tutorial, then buys what pays for itself and takes care of buses and crews.
void SensibleOwner(CorvaSim& sim);

// The same with a habit of their own: one opens branches wherever he can, one buys only medium
// buses and asks 120 % of the usual fare, one has the usual fare for all buses, and one a single
// route in each city.
void BranchingOwner(CorvaSim& sim);
void OneModelOwner(CorvaSim& sim);
void OneFareOwner(CorvaSim& sim);
void OneRouteOwner(CorvaSim& sim);

// Borrows and buys whatever can be had, and asks for the highest fares.
void CarelessOwner(CorvaSim& sim);

// Buys the first bus that is offered, takes the first route at the usual fare, and leaves it at
// that.
void ContentOwner(CorvaSim& sim);
