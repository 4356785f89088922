#pragma once

#include "content/buses/BusShape.h"

// The parts of a bus, named "exec Body", "exec Glass" and so on after the nodes that show them.
struct BusMeshes {
    std::vector<MeshData> near, afar;
};
BusMeshes ShapeBus(const BusShape& bus);

// With the shade in their corners. That takes a good part of a second, but only once on each
// computer.
std::vector<MeshData> MakeBus(const BusShape& bus);
