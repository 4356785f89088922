#pragma once

#include "content/people/Build.h"
#include "engine/scenes/Scenes.h"
#include "people/SitVariety.h"

constexpr std::string_view SeatedClip = SitVariety::Poses[0];
constexpr float SeatHeight = 0.47f;  // that "Sit" and "Drive" are made for

// All that people can do: "Idle", "Walk", "Run", "HelloRun" (waves meanwhile), "Climb", "Descend",
// "Look", "Phone", "SitDown", "Sit", "StandUp", "Sleep", "Drive", "Repair". One for all figures of
// the same build, and for the same way to sit: "Sit_LeanBack", "Sit_Selonjor" and "Sit_Phone" are
// others.
std::shared_ptr<const Moves> MovesFor(const Build& build, std::string_view seatedIn = SeatedClip);

// Makes them ahead, for a scene's table: it takes too long while a scene is built.
Asset MovesAsset(const std::string& name, const Build& build);
