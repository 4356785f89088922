#pragma once

#include "content/liveries/Flank.h"

// Batik and other patterns that fill a surface, mostly tone on tone.
float Kawung(float2 place);   // four palm seeds round a cross
float Parang(float2 place);   // leaning blades
float Truntum(float2 place);  // small stars, scattered like jasmine on a path
float Honeycomb(float2 place);
