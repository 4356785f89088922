#pragma once

#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// Trees come in a few kinds, each made once and placed often.
enum class Plant { ShadeTree, RoundTree, OldTree, Palm, YoungPalm, Count };
std::vector<Asset> PlantAssets();

struct Tree {
    Plant plant;
    float x, z;
    float size = 1;
};
void PutTree(Object& parent, const Tree& tree);

// Along the roads of the valley and between its fields.
void PlantCountry(Object& parent);

enum class Grove { Palms, OldTrees, RoundTrees };
void PlantGrove(Object& parent, Grove grove, float2 from, float2 to, float apart);  // in rows
