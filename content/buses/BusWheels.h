#pragma once

#include "content/shapes/Shape.h"

// Wheels are alike on all buses. They stand at the origin; `side` is -1 on the left.
MeshData FrontWheel(int side);
MeshData RearWheels(int side);  // a pair

// Seen by the driver, who looks along z.
MeshData SteeringWheel();
