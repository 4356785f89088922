#pragma once

#include <string_view>
#include <vector>

class Object;
struct Asset;

// The cars that people bring to be washed, from a city car to a minibus. Their parts have the names
// by which a VehicleDirtController knows paint, glass, lamps and wheels.
int CarModels();
std::string_view CarName(int model);
float CarSize(int model);  // what a wash costs, against a sedan's
int CarPaints(int model);  // in how many colours it is seen

Object& PlaceWashableCar(Object& parent, int model, int paint = 0);
std::vector<Asset> CarAssets();
