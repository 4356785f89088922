#pragma once

#include "engine/drawing/MeshData.h"

// Light that falls on the ground, for the additive material: it is as bright as its vertices.
MeshData GroundGlow(uint32_t colour);  // all round a bus, from under its sills

// What the lamps of a driving vehicle throw ahead and behind. Its nose and tail lie at these z.
MeshData LampGlow(std::string name, float front, float back);
// The same for a truck and for the trailer behind it.
MeshData HeadGlow(std::string name, float front);
MeshData TailGlow(std::string name, float back);
