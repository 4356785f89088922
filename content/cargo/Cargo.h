#pragma once

#include "engine/scenes/Scenes.h"

// The pieces of all cargoes as templates: Place("Cargo/Rice Sacks"). Each is one shape, so that a
// whole load can be drawn as one.
void AddCargoTemplates();
std::vector<Asset> CargoAssets();
