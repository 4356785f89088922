#pragma once

#include "engine/scenes/Scenes.h"

// The scenes of one mode, the first one first. Each mode has a source file of its own beside this
// one, and a program links exactly one of them.
std::vector<SceneEntry> GameScenes();
