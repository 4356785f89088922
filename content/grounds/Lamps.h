#pragma once

#include "engine/drawing/Light.h"
#include "engine/objects/Object.h"

// Light that hangs somewhere and shines one way.
struct Glow {
    static constexpr float3 Down{0, -1, 0.1f};
    static constexpr Colour Warm{1, 0.74f, 0.42f, 1}, Pale{1, 0.86f, 0.66f, 1};

    float3 place, towards = Down;
    Colour colour = Warm;
    float lumens = 60'000, innerAngle = 60, outerAngle = 150, reach = 13;
};
void AddLight(Object& parent, const Glow& glow);

// A lamp post, wherever `parent` stands; its light goes with `lights`.
void PlaceLamp(Object& parent, Object& lights, float3 place, float heading);

// Warm light without a post: from under a ceiling, or up at something.
void PlaceGlow(Object& parent, Object& lights, float3 place, float3 towards = Glow::Down);
