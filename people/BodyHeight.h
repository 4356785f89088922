#pragma once

#include "engine/objects/Object.h"

// How tall somebody stands, in his own scale and with all that he wears. 0 for who has no body.
float MeasureHeight(const Object* model);
