#pragma once

#include "engine/base/Math.h"

// The ground of the mountains. Where a street leads its height is the street's, and the slopes
// beside it are cut or filled; places stand on level ground; all else rises as it likes.
float MountainHeight(float2 place);
