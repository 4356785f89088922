#pragma once

#include "content/shapes/Shape.h"

// The town's streets with their paint, cut in squares, for the material "ground".
constexpr float RoadSquare = 125;
constexpr int2 RoadSquares{22, 18};
MeshData MakeRoads(int square);
MeshData MakeRoadsToDriveOn(int square);  // the same for wheels, which roll over its kerbs

// Black and white in turn, for a part of the town. They only show near by.
void AddKerbStones(Shape& shape, float2 from, float2 to);
