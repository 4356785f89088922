#pragma once

#include "content/shapes/Shape.h"

// Flat ground, for the material "ground". What covers most of a picture stays calm: one colour
// each, and hardly a tint in it.
struct Area {
    float west, south, east, north;

    float Width() const { return east - west; }
    float Depth() const { return north - south; }
    bool Has(float2 place) const {
        return place.x > west && place.x < east && place.y > south && place.y < north;
    }
};

// A sheet with a point at each step, whose look depends on the place.
using LookAt = std::function<Look(float2 place)>;
void AddGround(Shape& shape, const Area& area, float height, float step, const LookAt& lookAt);

// 0 to 1, in patches of about that many metres.
float Patches(float2 place, float metres);

Look WasteLand(float2 place);
Look Lawn(float2 place);
Look PlainAsphalt(float2 place);
Look PavingStones(float2 place);
