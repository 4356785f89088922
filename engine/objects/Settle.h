#pragma once

#include "engine/objects/Object.h"

// Sets a pose that is reckoned anew in each frame. What only trembles by a hair stays where it is,
// and so counts as standing.
void Settle(Object& object, float3 place, quat turn);
