#pragma once

#include "content/liveries/Flank.h"

// The same line, higher by `by` and, towards the tail, by up to `more`.
Line Risen(const Line& line, float by, float more = 0);

// Outlines to fill on a flank. All in metres.
Path Between(const Line& low, const Line& high);
Path Below(const Line& line);

// Smooth all round; a point that comes twice makes a sharp tip.
Path Rounded(const std::vector<float2>& points);
Path Disc(float2 centre, float2 radius, float degrees = 0);

// A brush drawn through places, each with the width that the stroke has there.
Path Stroke(const std::vector<float3>& places);

// A leaf, petal or feather from its root to its tip; widest after `belly` of its length, and bent
// sideways.
Path Leaf(float2 root, float2 tip, float width, float belly = 0.5f, float bend = 0);

// Scaled first, then turned, then moved.
Path Placed(Path path, float2 at, float2 scale = float2(1), float degrees = 0);
