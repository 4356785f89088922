#pragma once

#include "engine/base/Bounds.h"
#include "engine/physics/OnFoot.h"

// Where somebody stands who has just come down to the yard, and which way he looks.
struct FirstSight {
    float3 place{0};
    float heading = 0;
};

// It is of a whole bus some ten metres away, rather of its face than of its tail, and with nothing
// before it. While no bus can be seen so, it is of the terminal's door or the place's name. None if
// nobody can stand there.
std::optional<FirstSight> FindFirstSight(const OnFoot& who, const Bounds& yard, float3 lookedAt);
