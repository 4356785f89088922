#pragma once

#include "engine/base/Math.h"

// The smooth line that leads through all nodes, with so many points from each to the next. None
// comes twice in the same place.
std::vector<float3> SmoothThrough(const std::vector<float3>& nodes, int parts);
