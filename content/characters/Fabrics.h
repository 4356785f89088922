#pragma once

#include "content/characters/Cuts.h"
#include "engine/drawing/Texture.h"

// The pictures of all fabrics. They repeat.
std::vector<Asset> FabricAssets();
std::string FabricName(Fabric fabric);  // of its texture
uint32_t AverageColour(Fabric fabric);
