#pragma once

#include "tools/world_map/Coast.h"

// Heights in metres. Peaks and ranges stand where they really do; rain then wears valleys into
// them.
Field MakeRelief(const Coast& coast);
