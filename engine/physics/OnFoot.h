#pragma once

#include "engine/physics/Physics.h"

#include <functional>

// How somebody on foot gets along: over kerbs, past walls at a slant, and out of whatever has come
// over him. It keeps nothing, so whoever walks knows where he is.
//
//   feet = walker.Walk(feet, speed * dt * ahead);
struct OnFoot {
    float radius = 0.3f, height = 1.75f;
    float highestStep = 0.45f;
    Among among{.triggers = false};
    // Where else he may not go, such as beyond the yard.
    std::function<bool(float3 feet)> allowed = [](float3) { return true; };

    float3 Walk(float3 feet, float3 by) const;  // as far as he gets, on the ground there
    bool CanStand(float3 feet) const;           // there, coming from about that height
    float GroundAt(float3 feet) const;          // 0 where there is none within reach
};
