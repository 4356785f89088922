#pragma once

#include "engine/animation/Animator.h"

// What somebody sees of himself when the player looks through his eyes: his arms and his legs. All
// else of him would be in the way. It belongs on the figure or above it.
class OwnEyes : public Component {
public:
    void Open();
    void Close();  // and he is seen whole again

    void OnDisable() override { Close(); }

private:
    struct Body {
        Ref<MeshRenderer> shown;
        Ref<Mesh> whole;
        bool visible, casts, shaded;
    };
    std::vector<Body> bodies;
};
