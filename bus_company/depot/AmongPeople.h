#pragma once

#include "engine/physics/OnFoot.h"

// The player on foot is one of those who walk in the yard: he passes nobody's middle, and nobody
// passes his.

// Where he gets on his way from one place to another, round those who are in it.
float3 RoundPeople(float3 from, float3 to, const OnFoot& walker);

// Whoever comes towards him steps aside, in each frame a little.
void PeopleStepAside(float3 player, float dt);
