#pragma once

#include "engine/drawing/MeshData.h"

#include <span>

// What lies behind it has dot(place, normal) < distance.
struct Plane {
    float3 normal;
    float distance;
};

// Takes what lies behind all these planes out of a mesh. A triangle across an edge is cut there.
MeshData Carve(MeshData& from, std::span<const Plane> planes);
