#pragma once

#include "engine/animation/Skeleton.h"

// An arm or a leg: three joints in a row, of which the middle one bends towards one side.
struct Limb {
    Bone upper, lower, end;
    float3 bendsTowards;  // while standing: elbows point back, knees forward

    static Limb Arm(Side side);
    static Limb Leg(Side side);
};

// Bends a limb so that its end comes to `target`, or as near as it can. The middle joint keeps to
// the side of `towards`. All in the space of the figure.
void Reach(const Skeleton& skeleton, Posture& posture, PlacedBody& placed, const Limb& limb,
    float3 target, float3 towards);

// Turns one joint to face that way in the space of the figure, whatever its parents do.
void Face(const Skeleton& skeleton, Posture& posture, PlacedBody& placed, Bone bone, quat turn);

// Bends a finger towards the palm: 0 is flat, 1 a fist. Its joints have to be placed afterwards.
void BendFinger(const Skeleton& skeleton, Posture& posture, Side hand, Finger finger, float share);
void BendThumb(const Skeleton& skeleton, Posture& posture, Side hand, float share);

// For hands: z along the fingers, y out of the back of the hand.
quat HandTurn(Side side, float3 alongFingers, float3 outOfBack);
