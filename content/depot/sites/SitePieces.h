#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// What stands at branches and rest stops, around the middle of each. The road lies in the south.

// For "ground".
MeshData MakeBranchGround();
MeshData MakeRestGround();
MeshData MakeSea();  // a bay in the east

// Who lives next to a branch, for "solid": one for each of its themes.
MeshData MakeFactories();
MeshData MakeHarbour();
MeshData MakeRoadside();
MeshData MakeCityBlocks();
MeshData MakeOilMill();

// A dining hall that is open to three sides, with its tables. Each has another roof.
struct Restaurant {
    enum class Roof { Joglo, Tiles, Sheets } roof = Roof::Joglo;
    uint32_t wall = palette::Plaster, trim = palette::Wood;
};
MeshData MakeRestaurant(const Restaurant& restaurant);
constexpr int RestaurantTables = 18;
float3 TableInRestaurant(int table);  // on its floor

MeshData MakeMarket();  // stalls under awnings
