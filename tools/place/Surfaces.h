#pragma once

#include "engine/scenes/Scenes.h"

// What a place's text can name as materials: Asphalt (7 m wide, with its paint), Gravel, Meadow,
// Paving and Water, and Forest for what stands at the end of the world.
std::vector<Asset> SurfaceAssets();
void MakeSurfaces();
