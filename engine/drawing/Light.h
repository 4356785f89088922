#pragma once

#include "engine/base/Colour.h"
#include "engine/drawing/Listed.h"
#include "engine/drawing/MeshData.h"

// Shines along its object's forward axis. Of several suns only one is shown: the strongest of the
// active scene.
class Light : public Listed<Light> {
public:
    enum class Kind { Sun, Spot };
    Kind kind = Kind::Spot;
    Colour colour{1, 1, 1, 1};               // linear
    float intensity = 10'000;                // lux for the sun, lumens for a spot
    float reach = 20;                        // metres
    float innerAngle = 30, outerAngle = 60;  // the whole cone, in degrees
    bool castsShadow = false;
    // Of the sun: the part of the world whose shadows are kept. The smaller, the sharper they are.
    // On the lowest tier no other part has shadows or lamps.
    Bounds area{{-100, 0, -100}, {100, 10, 100}};
};
