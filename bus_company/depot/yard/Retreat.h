#pragma once

#include "bus_company/depot/yard/Mover.h"

// Buses that wait for each other: one of them backs up the way it came, a few metres or into its
// place, and sets off again later.
void RetreatIfStuck(Movers& movers, Mover& bus);

// Slower when somebody stands behind it.
float LimitWhileRetreating(const Movers& movers, const Mover& bus);
