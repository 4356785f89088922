#pragma once

#include "content/shapes/Shape.h"

#include <string_view>

// White, with black letters, around the origin; it is read by who looks against z.
void AddNumberPlate(Shape& shape, std::string_view text);
