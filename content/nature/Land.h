#pragma once

#include "engine/drawing/MeshData.h"

// The country around a yard: hills that rise out of the haze, and a volcano. It begins `from`
// metres from the middle. For the "ground" material.
MeshData MakeLand(float from);
