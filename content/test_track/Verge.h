#pragma once

#include "engine/drawing/MeshData.h"

// Grass and wild flowers along the test track, in stretches, so that far ones need not be drawn.
// They also tell the driver how fast he is.
namespace Verge {

constexpr int Parts = 24;
float3 Middle(int part);  // where that stretch stands
MeshData Make(int part);  // seen from its middle

}  // namespace Verge
