#pragma once

#include "content/buildings/Stalls.h"

// What stands at branches and rest stops, around the middle of each. The road lies in the south.

// ---- Grounds.cpp, for "ground" ----
MeshData MakeBranchGround(uint32_t around);  // the colour of what is not asphalt
MeshData MakeRestGround();
// East of a rest stop, as far as one walks there.
MeshData MakeBeach();
MeshData MakeMeadow();
MeshData MakeSquare();  // of a market
MeshData MakeSea();
MeshData MakeQuay();  // and the sea behind it
// For "solid" again.
MeshData MakeBranchEdge(void (*add)(Shape& shape, float3 from, float3 to));  // a fence or a wall
MeshData MakeRestWalls();
MeshData MakeBranchMarks();  // once there is money for paint, flags and banners
// For "leaf" and "solid".
MeshData MakeBranchGardens();
MeshData MakePlazaGreen();

// ---- Neighbours.cpp: who lives next to a branch, one for each of its themes ----
MeshData MakeFactories();
MeshData MakeHarbour();
MeshData MakeRoadside();
MeshData MakeCityBlocks();
MeshData MakeOilMill();

// ---- Restaurant.cpp ----
// A dining hall that is open to three sides, with its tables. Each has another roof.
struct Restaurant {
    enum class Roof { Joglo, Tiles, Sheets } roof = Roof::Joglo;
    uint32_t wall = palette::Plaster, trim = palette::Wood;
};
MeshData MakeRestaurant(const Restaurant& restaurant);
constexpr int RestaurantTables = 18;
float3 TableInRestaurant(int table);  // on its floor

// Between the buses and the hall: benches, carts, lights on strings, a prayer room.
MeshData MakePlaza(const Restaurant& restaurant);
MeshData MakePoleSign(float2 size);  // two boards back to back, high over the road
constexpr float PoleSignHeight = 6.2f;
MeshData MakeMarket();  // stalls under awnings
MeshData MakePonds();   // with huts over the water, for guests who stay longer

// ---- Landmarks.cpp ----
enum class Landmark { TreeOfLife, FishingBoat, Prawn, Mangoes, Elephant };
MeshData MakeLandmark(Landmark landmark);
constexpr float2 LandmarkPlace{13, 22};
MeshData MakeBoats();  // on the beach, and before it
void AddPlinth(Shape& shape, float radius);
constexpr float PlinthHeight = 1.1f;

// ---- Forecourts.cpp ----
MeshData MakeForecourt(int theme);  // of a branch, with a monument in its middle
constexpr float2 MonumentPlace{-19, -25};
