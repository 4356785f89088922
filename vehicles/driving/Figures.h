#pragma once

#include "engine/physics/Trailer.h"

// Each kind of vehicle that can be driven, laden as on a usual day.
const std::vector<VehicleFigures>& AllVehicleFigures();
const VehicleFigures& FiguresOf(std::string_view name);  // the coach's, if there are none

// As a box on wheels, for whoever needs no more of it.
Vehicle& PlaceVehicle(Scene& scene, const VehicleFigures& figures);

// Puts a laden trailer behind a truck.
Trailer& AddTrailer(Vehicle& truck);
