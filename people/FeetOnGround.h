#pragma once

#include "engine/animation/Animator.h"

// Clips are made for level ground. On steps, kerbs and slopes this puts each foot where the ground
// really is, as far as legs reach. It asks two rays for each pose, so it is for those seen from
// near.
class FeetOnGround : public Component {
public:
    float reach = 0.35f;  // up and down from the object's own height

    void OnPose() override;

private:
    float lowered = 0, sinking = 0;  // the hips follow softly
};
