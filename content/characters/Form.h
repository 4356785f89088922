#pragma once

#include "content/characters/Character.h"
#include "content/people/BodyShape.h"
#include "content/shapes/Line.h"

// The surface of somebody's body. Skin lies on it and clothes lie over it, each as far as it needs
// to. Where cloth is there is no skin, so that none can show through, whatever he does.
class Form {
public:
    explicit Form(const Character& who);

    Ring Trunk(float usualHeight, float over = 0) const;
    float Arm(float share) const;  // its radius, from shoulder to wrist
    float Leg(float share) const;  // from hip to ankle

    // The head, by heading and rise as seen from its middle, in degrees. 0 is the nose.
    float3 Head(float heading, float rise, float over = 0) const;
    float3 HeadOut(float heading, float rise) const;

    const Character& who;
    const Build& build;
    const float scale;
    const std::shared_ptr<const Skeleton> skeleton;

private:
    Line width, depth, forward, arm, leg;
};
