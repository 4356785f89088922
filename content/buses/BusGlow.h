#pragma once

#include "content/buses/BusShape.h"

// Light that falls on the ground, for the additive material: it is as bright as its vertices.
MeshData GroundGlow(uint32_t colour);  // all round a bus, from under its sills

// What the lamps of a driving bus throw ahead and behind.
MeshData LampGlow(const BusShape& bus);
