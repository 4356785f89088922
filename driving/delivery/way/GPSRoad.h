#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Ref.h"

#include <span>

class GPSNode;

// The streets between the nodes of the navigation as smooth lines, for its map. Each runs from one
// end or crossing to the next; a ring closes on itself.
std::vector<std::vector<float3>> GPSRoads(std::span<const Ref<GPSNode>> nodes);
