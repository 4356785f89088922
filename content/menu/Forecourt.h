#pragma once

#include "engine/scenes/Scenes.h"

// What lies around the office, whose front looks along z: "Forecourt", for the materials "leaf" and
// "solid", and for "ground" "Forecourt ground" and "Forecourt hills".
std::vector<Asset> ForecourtAssets();
