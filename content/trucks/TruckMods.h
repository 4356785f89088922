#pragma once

#include "content/trucks/TruckShape.h"
#include "engine/objects/Object.h"

#include <string>

// What can be screwed onto a truck. Each shape is a child of its node "Mods", named by its key and
// its number, and stays hidden until it is bought.
struct TruckMod {
    std::string key;
    MeshData (*make)(const TruckShape& truck, int variant);
    // What it moves with. Frame and bed are the trailer's, if there is one; a bed may tip.
    enum class On { Cab, Frame, Bed } on = On::Cab;
    bool (*fits)(const TruckShape& truck) = [](const TruckShape&) { return true; };
    // Of one that shines by itself: its first material does, and the second is its housing.
    void (*light)(Object& part, int variant) = nullptr;

    static constexpr int Variants = 3;  // of most, from 1
    int variants = Variants;
};
const std::vector<TruckMod>& TruckMods();
std::string ModName(const TruckMod& mod, int variant);

MeshData BumperGuard(const TruckShape& truck, int variant);
constexpr uint32_t RoofLampColours[] = {0xFF9A1F, 0xF4F8FF, 0x3C8CFF};  // by variant
MeshData RoofLamps(const TruckShape& truck, int variant);
MeshData AirHorns(const TruckShape& truck, int variant);
MeshData Strobes(const TruckShape& truck, int variant);
MeshData Tarpaulin(const TruckShape& truck, int variant);
MeshData SideSkirts(const TruckShape& truck, int variant);
MeshData MudFlaps(const TruckShape& truck, int variant);
MeshData RunningLights(const TruckShape& truck, int variant);

// Where the words of a flap stand, on the right side; the left one has its own.
struct FlapPlace {
    float3 middle;
    float2 size;
};
FlapPlace FlapOf(const TruckShape& truck);
struct FlapWords {
    const char *left, *right;
    uint32_t ink;
};
FlapWords WordsOnFlap(int variant);
