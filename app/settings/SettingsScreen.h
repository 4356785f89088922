#pragma once

#include "engine/canvas/Box.h"

// The settings popup of the driving mode, on a scene's canvas.
class SettingManager& BuildSettings(Box& screen);
