#pragma once

#include "content/shapes/Shape.h"

// The garage's hall, around the middle of its turntable; a bus there looks along z. The camera may
// go 18 m away, so nothing stands nearer than HallFree.
constexpr float HallHalf = 21, HallHeight = 8.6f, HallFree = 18.2f;
constexpr float TurntableRadius = 7.4f;

// As seen from a bus on the turntable.
enum class Wall { Behind, Left, Ahead, Right };

// So far from a wall, looking into the hall; x counts from the wall's middle, to the right of who
// looks at it.
mat4 AtWall(Wall wall, float x = 0, float away = 0);

// Lamps under the roof that look at the middle of the bus.
constexpr float3 SpotPlaces[] = {{-10, 7.6f, 9}, {10, 7.6f, 9}, {-11, 7.6f, -7}, {11, 7.6f, -7}};

// For the material "solid", if nothing else is said.
MeshData MakeHallWalls();  // with the gate to the yard in the east
MeshData MakeHallRoof();   // goes when the camera looks in from above
MeshData MakeMirroredRoof();
MeshData MakeHallFloor();  // for "polished"

// ---- HallThings.cpp ----
MeshData MakeHallThings();  // tools, lifts, tyres, and a body in the making
MeshData MakeHallYard();  // what is seen through the gate: leaves for "leaf", the rest for "solid"
