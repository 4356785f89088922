#pragma once

#include "engine/drawing/MeshData.h"

// The ground of the whole town and the country around it. Houses stand level, so in town it hardly
// rises.
float GroundHeight(float2 place);

// How deep in a wood it is: 0 is open land, 1 well below the trees. Only the mountains have woods.
float WoodAt(float2 place);

float FromRiver(float2 place);    // metres to its wall; below 0 in the water
float FromRailway(float2 place);  // metres to its middle

constexpr float2 TownReach{1375, 1125};  // from the middle to where the hills begin
constexpr float WaterHeight = -3.1f;

constexpr int2 LandParts{8, 7};
MeshData MakeLand(int part);  // for the material "ground", as all of these
MeshData MakeRiver();
MeshData MakeRailway();  // the bed on which its track lies
constexpr int HillParts = 16;
MeshData MakeHills(int part);
