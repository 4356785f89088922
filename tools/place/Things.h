#pragma once

#include "tools/builders/PlaceText.h"

class RoadTool;

// "Home", "Warung", "Tree" and so on, and each place of the town that has a yard for trucks by its
// kind: "market". They stand looking where the text says.
void PutThings(Object& place, Object& nightOnly, const std::vector<PlacedThing>& things);

// Trees on the land beside a road, thicker here and thinner there.
std::vector<PlacedThing> WoodsBeside(const RoadTool& road);

void AddFenceTemplate();  // "Fence/Bamboo", for plots
