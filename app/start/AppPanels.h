#pragma once

#include "engine/objects/Scene.h"

// A scene with the panels of the driving mode, for a look at them without it.
void BuildAppPanels(Scene& scene);
