#pragma once

#include <vector>

class Object;
struct Asset;

// What drives on the roads around the depot, from a hatchback to a truck, in several colours. Their
// lamps glow by night.
int CarLooks();
Object& PlaceCar(Object& parent, int look);
std::vector<Asset> TrafficAssets();
