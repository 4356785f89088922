#pragma once

#include "vehicles/driving/VehicleLamp.h"

// Gives a vehicle lamps that its driver switches, with real light before and behind it, and a horn.
// `front` and `back` are its ends.
VehicleLamp& AddDrivingLamps(Object& vehicle, float front, float back);

// Lamps over the cab shine with the head lamps: farther to the sides, and in a colour of their own.
void AddRoofBeam(VehicleLamp& lamp, float3 place, Colour colour);
