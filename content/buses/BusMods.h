#pragma once

#include "content/buses/BusShape.h"
#include "engine/objects/Object.h"

#include <string>

// Parts that players fit to their buses. Each variant is a child of the bus's node "Mods", named by
// its key and its number, and stays hidden until it is bought.
struct BusMod {
    std::string key;
    int variants;  // from 1 up
    MeshData (*make)(int variant);
    float3 (*place)(const BusShape& bus);
    std::string_view shader = "solid";  // of the part that does something
    void (*join)(Object& part, int variant) = nullptr;
};

const std::vector<BusMod>& BusMods();
std::string ModName(const BusMod& mod, int variant);  // "Dunmar_2"; its mesh has the same name

// For the simulation: what can be fitted to a model; nothing if it is unknown.
std::vector<std::string> ModKeys(std::string_view model);
