#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// Trees come in a few kinds, each made once and placed often.
std::vector<Asset> PlantAssets();

// In and around the yard. Some are planted as the garage grows: `levels` are its groups.
void PlantYard(std::span<const Ref<Object>> levels);
void PlantCountry(Object& parent);
enum class Grove { Palms, OldTrees, RoundTrees };
void PlantGrove(Object& parent, Grove grove, float2 from, float2 to, float apart);  // in rows

// Hedges and flower beds between their kerbs, for the materials "leaf" and "solid".
MeshData MakeGardens();
MeshData MakePark();  // benches under a tree, where the stall with hot food was
