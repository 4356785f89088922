#pragma once

#include "vehicles/driving/VehicleLamp.h"

// Gives a vehicle lamps that its driver switches, with real light before and behind it, and a horn.
// `front` and `back` are its ends.
VehicleLamp& AddDrivingLamps(Object& vehicle, float front, float back);
