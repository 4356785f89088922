#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// What traders set up beside a road.
void AddStall(Shape& shape, uint32_t awning);  // drinks, fuel in bottles, tyres
void AddContainer(Shape& shape, float3 at, uint32_t colour);
constexpr uint32_t TradeColours[] = {0xB8472F, 0x2F6FA8, 0x3E8E63, 0xD59A35};  // of both
