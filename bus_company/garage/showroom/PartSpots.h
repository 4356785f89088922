#pragma once

#include "engine/drawing/MeshRenderer.h"

#include <map>

// Where the buttons for the parts of a bus float, by part and in the space of the bus: at the mark
// "ModPoint_Spoiler" if the body has one, else a little outside the body, beside the part.
std::map<std::string, float3> PartSpots(const Object& bus);
