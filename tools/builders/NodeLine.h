#pragma once

#include "engine/base/Math.h"

// Lines that were drawn through nodes.

// With a point every `step` metres, and one where the line ends, unless it is so near to the one
// before.
std::vector<float3> EveryStep(const std::vector<float3>& line, float step, float near = -1);

// Nowhere steeper, for a truck that drives it from its beginning. All behind a hill moves with it.
void LimitIncline(std::vector<float3>& line, float degrees);
