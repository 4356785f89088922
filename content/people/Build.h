#pragma once

#include "engine/animation/Skeleton.h"

#include <memory>

// The measures of a body, and how it is carried.
struct Build {
    float height = 1.68f;
    float girth = 1;
    float shoulders = 1;   // their width
    float legs = 1;        // longer than usual above 1, for the same height
    float head = 1;        // a child's is larger
    float stoop = 0;       // degrees
    float vigour = 1;      // how far the steps reach and the arms swing
    bool fingers = false;  // that bend one by one, for who is seen from near, holding something

    float Scale() const { return height / 1.68f; }  // all measures are written for that height
    // A height of the trunk: what longer legs take is missing there.
    float Trunk(float usualHeight) const;
    bool operator==(const Build&) const = default;
};

// Where the foot touches the ground, from its ankle.
constexpr float AnkleHeight = 0.085f;
constexpr float3 Heel{0, -AnkleHeight, -0.05f}, BallOfFoot{0, -AnkleHeight, 0.112f};

// Ahead of the middle of the hand, while it hangs.
constexpr float FingerPlace(Finger finger) {
    return 0.029f - 0.0195f * float(finger);
}

std::shared_ptr<const Skeleton> MakeSkeleton(const Build& build);
