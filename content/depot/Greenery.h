#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/objects/Object.h"

// What grows in the yard. Some is planted as the garage grows: `levels` are its groups.
void PlantYard(std::span<const Ref<Object>> levels);

// Hedges and flower beds between their kerbs, for the materials "leaf" and "solid".
MeshData MakeGardens();
// Where no bay is paved yet.
MeshData MakeTallGrass();
MeshData MakeThicket();
MeshData MakePark();  // benches under a tree, where the stall with hot food was
