#pragma once

#include "engine/drawing/Listed.h"
#include "engine/drawing/MeshData.h"

// What shiny things mirror instead of the sky: the surroundings of its object. They are drawn only
// when somebody asks. Of several, that one counts whose area holds the main camera, or else the
// nearest.
class ReflectionProbe : public Listed<ReflectionProbe> {
public:
    Bounds area{{-30, -5, -30}, {30, 20, 30}};  // around its object
    float intensity = 1;
    float nearest = 0.3f, farthest = 400;
    uint32_t layers = ~0u;

    // All six sides before the next picture, or one side with each. Answers a number that Drawn
    // knows.
    int Draw(bool atOnce = true);
    bool Drawn(int request) const { return drawn >= request; }

private:
    friend class Studio;
    int requested = 0, drawn = 0;
    bool allAtOnce = true;
};
