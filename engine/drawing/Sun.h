#pragma once

#include "engine/drawing/Light.h"

#include <array>
#include <string_view>

// The sun, or the moon, that belongs to each of the packaged skies.
struct Sun {
    std::string_view sky;
    float3 towards;  // from the ground
    Colour colour;   // linear
    float lux;
};

inline const std::array<Sun, 6> Suns = {{
    {"day", {-0.62f, 0.66f, 0.52f}, {1, 0.90f, 0.74f}, 130'000},
    {"morning", {0.78f, 0.36f, 0.50f}, {1, 0.72f, 0.46f}, 90'000},
    {"evening", {-0.78f, 0.36f, 0.50f}, {1, 0.68f, 0.38f}, 100'000},
    {"night", {0.45f, 0.60f, 0.55f}, {0.55f, 0.68f, 1}, 40},
    {"rain", {-0.45f, 0.75f, 0.50f}, {0.90f, 0.95f, 1}, 6'000},
    {"hall", {-0.30f, 0.90f, 0.30f}, {1, 0.93f, 0.84f}, 22'000},
}};

// Puts the sun of the scene's sky into the scene; none if it has no packaged sky.
Light* AddSun(Scene& scene);
