#pragma once

#include "content/buses/BusShape.h"

// What companies screw onto their buses: each in several variants, and where it sits.
MeshData FogLamps(int variant);
float3 FogLampsPlace(const BusShape& bus);
MeshData RoofLamps(int variant);
float3 RoofLampsPlace(const BusShape& bus);
MeshData Ladder(int variant);
float3 LadderPlace(const BusShape& bus);
MeshData MudFlaps(int variant);
float3 MudFlapsPlace(const BusShape& bus);
