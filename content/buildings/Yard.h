#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// What stands about in yards and streets, around the origin.

constexpr float LampHeight = 6.4f, LampReach = 1.75f;  // where the light comes from, towards z
void AddLampPost(Shape& shape);

void AddBench(Shape& shape, float length = 2);  // one sits looking towards z
void AddFlag(Shape& shape, float height);       // red over white
void AddBarrel(Shape& shape, uint32_t colour);
void AddTyres(Shape& shape, int count);  // a pile
// Sand or gravel, as a lorry tips it out in three loads.
void AddHeap(Shape& shape, float radius, uint32_t colour);

// A picture around the origin that looks along z.
void AddPicture(Shape& shape, float2 size);

// Kerbstones along a line, black and white in turn.
void AddKerb(Shape& shape, float3 from, float3 to);
// Paint on the ground.
void AddStripe(Shape& shape, float3 from, float3 to, float width, uint32_t colour);
void AddArrow(Shape& shape);  // straight on, towards z
