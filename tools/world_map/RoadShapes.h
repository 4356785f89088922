#pragma once

#include "tools/world_map/Coast.h"

#include <string>

// The text of "Corva/RoadShapes": how each road of the catalogue runs over land, and each ferry
// over the sea.
std::string MakeRoadShapes(const Coast& coast, const Field& heights);
