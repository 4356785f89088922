#pragma once

#include "engine/animation/Reach.h"

#include <optional>

// How somebody holds themselves, in the words of whoever directs them. Metres and degrees; all 0 is
// upright with hanging arms.
struct Stance {
    struct Turn {
        float bow = 0, right = 0, leanLeft = 0;
    };
    struct Arm {
        float forward = 0, out = -7, inwards = 0, elbow = 14;
        float wrist = 0;  // bends the hand towards its palm
        float grip = 0.32f;
        // Where the wrist is instead, in the space of the figure; the elbow keeps to one side.
        std::optional<float3> at;
        float reached = 1;  // the share of the way there
        float3 elbowTo{0, -0.4f, -1};
        std::optional<float3> fingersTo, backOfHandTo;
    };
    struct Foot {
        float3 at{0};  // the ankle, from its place while standing
        float toesUp = 0, out = 7;
        float toesBent = 0;  // upwards, against the foot
        float3 kneeTo{0, 0, 1};
    };

    float3 hips{0};
    Turn hipsTurn, waist, chest;
    Turn gaze;  // of the head in the world, whatever the body does
    std::array<Arm, 2> arms;
    std::array<Foot, 2> feet;

    Arm& ArmOn(Side side) { return arms[size_t(side)]; }
    Foot& FootOn(Side side) { return feet[size_t(side)]; }
};

Posture Take(const Skeleton& skeleton, const Stance& stance);
