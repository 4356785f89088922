#pragma once

#include "engine/physics/Collider.h"

// What OnContact and OnTrigger tell of. It comes to the object of either collider and, if they are
// parts of bodies, to the objects of these.
struct Contact {
    enum When { Begins, Lasts, Ends } when;

    Collider& own;
    Ref<Collider> other;  // none if it was destroyed while they touched

    // Not known of triggers, nor at the end.
    float3 place{0}, normal{0};  // the normal points to one's own side
    float3 velocity{0};          // of the other, as seen from here: its length is how hard they met
};
