#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/scenes/Scenes.h"

#include <vector>

enum class Shading {
    None,
    Own,     // from the piece itself
    Ground,  // from what stands on it
};

// What a scene places by its name, with soft shade where there is little sky.
struct Piece {
    const char* name;
    MeshData (*make)();
    Shading shading = Shading::Own;
};

struct Surroundings {
    const char* place;  // the shade is kept under this name
    float2 halfGround;  // metres
    std::vector<MeshData (*)()> standing{};
};

// `piece` has to last: it is made later.
Asset PieceAsset(const Piece& piece, Surroundings around);
