#pragma once

#include "driving/offers/CargoKinds.h"
#include "engine/base/Bounds.h"

#include <vector>

// How the pieces of a cargo stand on a bed, counted from the middle of its floor: layer by layer
// from below, in each the rows from the back, and in a row from the left.
struct CargoLayout {
    struct Slot {
        float3 place;
        quat turn;
    };
    std::vector<Slot> slots;
    float3 scale{1};  // of every piece
    int columns = 1, rows = 1, layers = 1;
    int perLayer = 1;
    bool heap = false;

    // The same place in the opposite layer. What lies lowest here lies on top there.
    int Mirror(int slot) const;
    bool Seen(int slot) const;  // not hidden among others
};

// `piece` is the box of one piece as it was made, and `bed` how wide, high and long the bed is.
// Nothing is stacked through a roof, if there is one so many metres over the floor.
CargoLayout LayOut(
    const CargoKind& kind, bool overload, const Bounds& piece, float3 bed, float roof = INFINITY);
