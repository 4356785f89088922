#pragma once

#include "engine/drawing/MeshData.h"

#include <vector>

// A corner of a bus yard: "Yard" and "Yard leaves", "Yard ground" and "Land".
std::vector<MeshData> MakeYard();
