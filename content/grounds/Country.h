#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/scenes/Scenes.h"

// The valley with its two roads, its rice fields and neighbours: "NearCountry" and "FarCountry" for
// the material "ground", "Houses", "LampPost" and "Warung" for "solid", and the hills.
std::vector<Asset> CountryAssets();

// The hills all round, for "ground", are cut in parts, of which no camera sees more than a few.
constexpr int HillParts = 8;
std::string HillPart(int part);

// More of them, from the south-west to the north-east corner; for "ground".
MeshData MakeRiceFields(float2 low, float2 high);

MeshData MakeWarung();  // a stall with hot food
