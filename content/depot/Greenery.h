#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/objects/Object.h"

// Trees come in a few kinds, each made once and placed often.
enum class Plant { ShadeTree, RoundTree, OldTree, Palm, YoungPalm, Count };

std::vector<MeshData> MakePlant(Plant plant);  // one for each level of detail

// In and around the yard. Some are planted as the garage grows: `levels` are its groups.
void PlantYard(std::span<const Ref<Object>> levels);
void PlantCountry(Object& parent);

// Hedges and flower beds between their kerbs, for the materials "leaf" and "solid".
MeshData MakeGardens();
