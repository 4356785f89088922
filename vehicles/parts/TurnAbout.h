#pragma once

#include "engine/objects/Object.h"

// A part that was made where it belongs in its parent's space swings about a hinge there.
inline void TurnAbout(Object& part, float3 hinge, const quat& turn) {
    part.SetLocalPosition(hinge - turn * hinge);
    part.SetLocalRotation(turn);
}
