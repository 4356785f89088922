#pragma once

#include "bus_company/sim/CorvaSim.h"

class Object;
class VehicleLamp;

// Gives a bus that the player drives himself its lamps, its lights and its own horn. What flashes
// behind its windscreen and glows below its sills is on, too.
VehicleLamp& FitLamps(Object& bus, const CorvaSim& sim, const BusState& record);
