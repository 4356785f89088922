#pragma once

#include "engine/base/Math.h"

#include <cstdint>

// Fills an outline, seen from above, with triangles: three places in the outline each. They face
// up, whichever way round the outline goes. One that crosses itself is filled as far as possible.
std::vector<uint32_t> Triangulate(const std::vector<float2>& outline);
