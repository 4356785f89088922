#pragma once

#include "engine/objects/Object.h"

// Where the load bed of a vehicle is, in the vehicle's own space.
struct CargoBed {
    float3 centre;          // of its floor
    float3 size;            // width, height of the side walls, length
    float roof = INFINITY;  // metres over the floor; open beds have none
};

// What carries the cargo: the vehicle itself, or the trailer that it pulls.
Object& CargoCarrier(Object& vehicle);

// Found from what the vehicle looks like, so any model will do that has a floor with walls round
// it.
CargoBed MeasureBed(const Object& carrier);
