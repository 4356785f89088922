#pragma once

#include "engine/animation/Animator.h"

// Keeps both feet on the spot where they stand while the body above them works. When it is moved or
// turned too far for them they step after it, one by one. A clip that walks by itself is left
// alone.
//
//   feet.Remember(animator);  // first of all in OnPose
//   animator.MoveHips(aside);
//   feet.Put(animator);
class PlantedFeet {
public:
    void Remember(const Animator& figure);
    void Put(Animator& figure);

private:
    struct Foot {
        float3 wanted{0};                    // where the clip has its ankle
        float3 at{0}, from{0};               // where it stands, and where its last step began
        float heading = 0, fromHeading = 0;  // of the body, when it came there
        float step = 1;                      // how much of that is done
    };
    float TooHigh(const Animator& figure) const;
    void Step(Foot& foot, const Foot& other, float heading, float seconds) const;

    std::array<Foot, 2> feet;
    float planted = 0;  // 0 while the clip walks
    float lowered = 0;  // the hips, in metres
};
