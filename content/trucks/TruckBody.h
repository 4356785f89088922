#pragma once

#include "content/trucks/TruckShape.h"

// The parts of a truck, named "stake Body", "stake Glass" and so on after the nodes that show them;
// those of its trailer "tractor Trailer Body" and so on. The shade in their corners takes a moment,
// but only once on each computer.
std::vector<MeshData> MakeTruck(const TruckShape& truck);

MeshData TipperRam();  // one metre long, along z
