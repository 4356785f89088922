#pragma once

#include "content/people/Build.h"
#include "engine/animation/Motion.h"

// "Dance 1" to "Dance 21". Some go on until he does something else, others end by themselves, and
// five of them carry him ahead.
std::vector<std::shared_ptr<const Motion>> MakeDances(const Build& build);

// "Jump" on the spot and "JumpRun", for a flight of so many seconds.
std::vector<std::shared_ptr<const Motion>> MakeJumps(const Build& build, float flight);

// "ClimbDown", with the face to the ladder.
std::shared_ptr<const Motion> MakeClimb(const Build& build);
