#pragma once

#include "engine/scenes/Scenes.h"

// The pictures that the strobes of any vehicle run through, for a scene's table.
std::vector<Asset> StrobePictures();
