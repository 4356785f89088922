#pragma once

#include "engine/objects/Object.h"

class Animator;

// What everybody on foot has in common whom the player leads, whether one looks through his eyes or
// over his shoulder.

// What the keys push in the stick's place: as far as one walks, or with shift runs.
float2 PushOfKeys(float walks);

// Where a push of the stick leads, to the right and ahead as that eye sees it. On the level, and as
// long as the push.
float3 WayOf(float2 push, quat eye);

void TurnTo(Object& who, float3 way, float mostDegrees);

// His legs keep up with the ground, however fast he goes.
void KeepPace(Animator& legs, float speed);
