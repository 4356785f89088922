#pragma once

#include "engine/animation/Animator.h"

// All people so near to a place, with the way to each. Only those on the same ground: not those who
// sit in a bus.
template <class Action> void ForPeopleWithin(float reach, float3 place, const Action& act) {
    constexpr float SameGround = 0.7f;
    for (Animator* each : Animator::All()) {
        const float3 way = each->Owner().Position() - place;
        if (std::hypot(way.x, way.z) < reach && std::abs(way.y) < SameGround)
            act(*each, float3(way.x, 0, way.z));
    }
}
