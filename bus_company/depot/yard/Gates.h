#pragma once

#include "bus_company/depot/yard/YardPeople.h"

// The stops on the way in: buses come off the road in order, let their passengers out at the
// terminal, take fuel, and merge into the loop road when it is free. Only so many may drive about
// in the yard at once.
//
// Returns the highest speed with which the bus still stops in time. `step` is its own time, which
// runs faster on the road and when the company's clock does.
float LimitOnWayIn(
    const Movers& movers, Mover& bus, const YardPeople& people, float step, float dt);

int LaneFor(const Movers& movers, const Mover& bus);
Leg::Exit GateFor(const Movers& movers, const Mover& bus);
