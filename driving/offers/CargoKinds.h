#pragma once

#include "engine/base/Math.h"

#include <algorithm>
#include <array>

// What trucks carry, in the order in which jobs count it. An offer asks what it pays, a truck how
// it is stacked.
struct CargoKind {
    const char* name;
    float pays = 1;  // times as much as cardboard boxes
    bool fragile = false;
    float kilograms = 500;  // on the smallest truck
    bool heap = false;      // one heap that covers the bed, not pieces
    float3 realSize{0};     // metres: how long a piece is (the larger of x and z), or how high
    bool round = false;     // it is as high as that, and stands turned anyhow
    int layers = 1, overloadLayers = 2;
    float overloadScale = 1;  // some pieces are larger instead
};

// TX
inline constexpr std::array<CargoKind, 15> CargoKinds{{
    {"Cardboard Boxes", 1, false, 300, false, {0.5f, 0, 0}, false, 3, 5},
    {"Cement", 1.3f, false, 800, false, {0.62f, 0, 0}, false, 1, 2, 1.4f},
    {"Bricks", 1.35f, false, 900, false, {0.62f, 0, 0}, false, 1, 2, 1.4f},
    {"Sand", 1.25f, false, 1'000, true},
    {"Store Goods", 1.1f, false, 400, false, {0.5f, 0, 0}, false, 3, 5},
    {"Electronics", 1.6f, true, 350, false, {0.55f, 0, 0}, false, 2, 4},
    {"Glassware", 1.7f, true, 300, false, {0.45f, 0, 0}, false, 2, 4},
    {"Rice Sacks", 1.2f, false, 1'000, false, {0.64f, 0, 0}, false, 4, 8},
    {"Furniture", 1.3f, false, 450, false, {0.85f, 0, 0}, false, 1, 3},
    {"Fruits & Vegetables", 1.15f, false, 500, false, {0.5f, 0, 0}, false, 3, 5},
    {"Bread", 1.1f, false, 200, false, {0.5f, 0, 0}, false, 3, 5},
    {"Medical Supplies", 1.45f, false, 250, false, {0.45f, 0, 0}, false, 3, 5},
    {"Water Gallons", 1.15f, false, 500, false, {0, 0.49f, 0}, true, 2, 3},
    {"LPG Gas", 1.4f, false, 500, false, {0, 0.48f, 0}, true, 2, 4},
    {"Oil Drums", 1.35f, false, 500, false, {0, 0.88f, 0}, true, 1, 2},
}};

constexpr float OverloadWeight = 1.7f;  // times as heavy

// The bed of a truck: how much larger its floor is than that of the smallest one, how much higher
// its walls are, and how many kilograms it may carry.
struct CargoRoom {
    float floor = 1, walls = 1;
    float most = 0;
};

// What covers a larger bed weighs more, and a heap lies as high as the walls. Nobody is given more
// than he may carry, overloaded or not, except for the smallest truck: it groans.
inline float WeightOf(const CargoKind& kind, bool overload, const CargoRoom& room) {
    const float least = kind.kilograms * (overload ? OverloadWeight : 1);
    const float covers = least * room.floor * (kind.heap ? room.walls : 1);
    return std::max(least, std::min(covers, overload ? room.most : room.most / OverloadWeight));
}
