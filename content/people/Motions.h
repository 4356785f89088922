#pragma once

#include "content/people/Build.h"
#include "engine/animation/Animator.h"

// All that people can do: "Idle", "Walk", "Run", "HelloRun" (waves meanwhile), "Climb", "Look",
// "Phone", "SitDown", "Sit", "StandUp", "Drive", "Repair". One for all figures of the same build.
std::shared_ptr<const Moves> MovesFor(const Build& build);

constexpr const char*
    SeatedClip = "Chair_Sit_Idle_M";  // what "Sit" plays, if nothing else is put there
constexpr float SeatHeight = 0.47f;   // that "Sit" and "Drive" are made for
