#pragma once

#include "engine/pictures/Picture.h"

// Smaller, without leaving out any of it: first by halves, then blended to the exact size.
PictureData Shrunk(const PictureData& picture, int width, int height);
