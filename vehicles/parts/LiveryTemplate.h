#pragma once

#include "engine/objects/Object.h"
#include "engine/pictures/Picture.h"

// A picture to draw a livery over: white is paint, grey is not on this vehicle. Windows that wear it
// as well have no colour at all, so they stay glass unless somebody draws on them.
PictureData DrawLiveryTemplate(const Object& vehicle, bool withWindows);
