#pragma once

#include "content/cars/CarShape.h"

// The painted body and, as the second part of the mesh, its windows.
MeshData CarBody(const CarShape& car);
MeshData CarLamps(const CarShape& car);
MeshData CarAxle(const CarShape& car);  // both its wheels, which turn together

// The whole car as it is seen from afar: paint, windows and lamps.
MeshData FarCar(const CarShape& car);
