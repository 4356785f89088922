#pragma once

#include "engine/scenes/Scenes.h"

// Scenes in which developers try things; no player reaches them. kelvane_trials starts with the
// one that SCENE names, shoot_trials makes a picture of any.
std::vector<SceneEntry> TruckTrials();
std::vector<SceneEntry> CharacterTrials();
