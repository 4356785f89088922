#pragma once

#include "engine/animation/Animator.h"

// Clips are made for level ground. On steps, kerbs and slopes this puts each foot where the ground
// really is, as far as legs reach, while somebody is near enough to see it. Whoever sits or climbs
// into a bus does without.
class FeetOnGround : public Component {
public:
    float reach = 0.35f;  // up and down from the object's own height
    float seenFrom = 18;  // metres from the camera

    void OnPose() override;

private:
    bool Needed() const;

    float lowered = 0, sinking = 0;  // the hips follow softly
};
