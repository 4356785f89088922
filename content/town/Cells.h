#pragma once

#include "engine/drawing/MeshData.h"

#include <string>
#include <vector>

// A piece of the town, small enough to be one draw for each material: a mesh that is larger than
// 75 m and has more than a thousand triangles falls into many pieces on the graphics card.
constexpr float CellSize = 62.5f;
constexpr int2 TownCells{44, 36};

struct Cell {
    int2 at;

    float2 From() const { return (float2(at) - float2(TownCells) / 2.0f) * CellSize; }
    float2 To() const { return From() + CellSize; }
    float3 Middle() const;  // on the ground, where that is not level

    enum Part { Built, Floor, Light, Solids, Roofs };  // only the first one casts shadows
    std::string NameOf(Part part) const;               // of its mesh, as it is from afar
};

// All around the cell's middle; parts with nothing in them are empty. Any thread may ask.
std::vector<MeshData> MakeFar(const Cell& cell);   // of all parts
std::vector<MeshData> MakeNear(const Cell& cell);  // Built and Floor, with all their details
