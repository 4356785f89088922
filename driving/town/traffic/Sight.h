#pragma once

#include "engine/base/Math.h"

// Whether the player would notice if something there came or went: also in his mirrors, or when he
// turns his head, but not behind a house.
bool InSight(float3 place);
