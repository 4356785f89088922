#pragma once

#include "engine/animation/Animator.h"

// Where in the world the vertices of a body are in the present pose of its figure, for whoever has
// to know how far it reaches. The card bends bodies by itself and tells nobody.
std::vector<float3> PosedVertices(const Animator& figure, const MeshData& body);
