#pragma once

#include "content/people/BodyShape.h"
#include "content/people/Build.h"

// A hand whose palm faces the body and whose thumb points ahead, in the shape's present look. Who
// has no fingers to move has them in one piece.
void AddHand(
    BodyShape& shape, const Skeleton& skeleton, Side side, const Build& build, int corners);
