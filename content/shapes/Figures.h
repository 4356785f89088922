#pragma once

#include "content/shapes/Shape.h"

#include <span>
#include <string_view>

// What is written on the flat face of an instrument, in x and z. Its y axis points out of it.

void DrawLine(Shape& shape, std::span<const float2> points, float wide);

// Digits, and the letters E and F.
void WriteFigures(Shape& shape, std::string_view text, float2 middle, float high);
