#pragma once

#include "content/people/Build.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/MeshData.h"

// An old roadster with a basket, and what one does on it: "Ride", and "Astride" with the feet on
// the ground.
constexpr float CyclingSpeed = 2.6f;
std::shared_ptr<const Moves> CyclingMoves(const Build& build);
MeshData MakeBicycle();
void AddBicycle(Object& rider);
