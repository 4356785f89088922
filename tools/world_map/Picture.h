#pragma once

#include "engine/pictures/Picture.h"
#include "tools/world_map/Coast.h"

// The land's colours, which run on a little over the water. Alpha says how far inland a place lies,
// so that the shore can be drawn sharp in any size: see engine/drawing/materials/map.mat.
PictureData PaintLand(const Coast& coast, const Field& heights);

// The same with the sea in it, for places that show a plain picture. Half as wide and high.
PictureData PaintWorld(const PictureData& land);
