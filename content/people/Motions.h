#pragma once

#include "content/people/Build.h"
#include "engine/animation/Animator.h"

// All that people can do: "Idle", "Walk", "Run", "Climb", "Look", "Phone", "Sit", "Drive". One for
// all figures of the same build.
std::shared_ptr<const Moves> MovesFor(const Build& build);

constexpr float SeatHeight = 0.47f;  // that "Sit" and "Drive" are made for
