#pragma once

#include "bus_company/depot/yard/Mover.h"

#include <functional>

// Where other traffic drives.
using CarAt = std::function<bool(float3 point, float moreWidth, float moreLength)>;

// Looks along the way ahead for other buses, for the ground that they claim and for cars, and gives
// way where the entry lane meets the aisle. Returns the highest speed with which the bus still
// stops before them. Call it once a frame for each bus: it counts for how long each one is held up,
// and by whom.
float LimitByOthers(Movers& movers, Mover& bus, const CarAt& carAt, float step);
