#pragma once

#include "content/buses/BusShape.h"

// The parts of a bus as meshes, named "exec Body", "exec Glass" and so on. Takes a good second on
// one core, so it belongs on a worker thread.
std::vector<MeshData> MakeBus(const BusShape& bus);
