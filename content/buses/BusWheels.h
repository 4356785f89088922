#pragma once

#include "content/buses/BusShape.h"

// Wheels are alike on all buses. They stand at the origin; `side` is -1 on the left.
MeshData FrontWheel(int side);
MeshData RearWheels(int side);  // a pair

constexpr float WheelsApart = 2.12f;

// All wheels of a bus as plain drums, for when it is far away.
void AddPlainWheels(Shape& shape, const BusShape& bus, float apart, int segments);

// Seen by the driver, who looks along z.
