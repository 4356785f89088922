#pragma once

#include "content/trucks/TruckShape.h"

#include <string>

// What can be screwed onto a truck. Each shape is a child of its node "Mods", named by its key and
// its number, and stays hidden until it is bought.
struct TruckMod {
    std::string key;
    int variants;
    MeshData (*make)(const TruckShape& truck, int variant);
    bool (*fits)(const TruckShape& truck) = [](const TruckShape&) { return true; };
};
const std::vector<TruckMod>& TruckMods();
std::string ModName(const TruckMod& mod, int variant);
