#pragma once

#include "engine/drawing/Listed.h"

// What polished things mirror: all that can be seen from here, in place of the sky alone. It is
// drawn when it comes into use and whenever somebody asks again, one side with each picture, and
// costs nothing in between. The first one of the active scene counts; only the highest quality has
// any.
//
//   scene.Add("Probe").Add<ReflectionProbe>().farthest = 200;
class ReflectionProbe : public Listed<ReflectionProbe> {
public:
    float nearest = 1, farthest = 500;

    void DrawAgain() { ++wanted; }  // after the light or the surroundings have changed
    int Wanted() const { return wanted; }

private:
    int wanted = 1;
};
