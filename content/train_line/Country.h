#pragma once

#include "engine/drawing/MeshData.h"

// The valley around the line, in parts from west to east, of which no camera sees all.
constexpr int ValleyParts = 14;
MeshData MakeValley(int part);  // fields and the river, for "ground"
MeshData MakeVillages();        // for "solid"
MeshData MakeMillSheds();
MeshData MakeLineRoad();  // for "ground"
float LineRoadHeight(float z);

// How high the ground lies at a place of the valley. Fields are at 0.
float ValleyHeight(float2 place);
float ToVillage(float2 place);  // metres; below 0 within one
bool FreeForTrees(float2 place, float room);
