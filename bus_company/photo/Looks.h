/*
 * Holds the ready looks as constant data that costs nothing to build at run time. PhotoPanel makes
 * a button for each entry and passes its index to SetPreset, and the studio starts with entry 0,
 * so the order of the table is also the meaning of a preset number. What an entry leaves out keeps
 * the default from PhotoLook.
 */
#pragma once

#include "engine/drawing/Volume.h"

#include <array>

// Ready looks for a photo. The first one is the game's own.
struct PhotoLook {
    const char* name;
    // Of these, tint has no slider in the panel, and neither have the fringes below, so a look
    // alone brings them in.
    float exposure = 0, contrast = 0, saturation = 0, temperature = 0, tint = 0;
    float vignette = 0, bloom = 0.2f, grain = 0, fringes = 0;
    // The filter is multiplied with the scene's, so white changes nothing. The middle grey has
    // equal parts of red, green and blue and so leans to no colour, while Cinematic's shadows of
    // 0.32, 0.5 and 0.56 lean to blue-green.
    Colour shadows{0.5f, 0.5f, 0.5f, 1}, highlights{0.5f, 0.5f, 0.5f, 1}, filter{1, 1, 1, 1};
    bool bars = false, lowSun = false, night = false;
};

// TX
inline constexpr std::array<PhotoLook, 8> PhotoLooks{{
    {.name = "Normal"},
    {.name = "Cinematic",
        .contrast = 18,
        .saturation = -8,
        .vignette = 0.32f,
        .bloom = 0.5f,
        .grain = 0.15f,
        .shadows = {0.32f, 0.5f, 0.56f, 1},
        .highlights = {0.72f, 0.56f, 0.4f, 1},
        .bars = true},
    {.name = "Golden Hour",
        .exposure = 0.15f,
        .contrast = 10,
        .saturation = 12,
        .temperature = 38,
        .tint = 4,
        .vignette = 0.25f,
        .bloom = 0.9f,
        .lowSun = true},
    {.name = "Vivid",
        .exposure = 0.1f,
        .contrast = 14,
        .saturation = 28,
        .vignette = 0.12f,
        .bloom = 0.3f},
    {.name = "Cool",
        .contrast = 10,
        .saturation = -10,
        .temperature = -35,
        .tint = -4,
        .vignette = 0.2f,
        .bloom = 0.3f},
    {.name = "Vintage",
        .exposure = 0.05f,
        .contrast = -12,
        .saturation = -38,
        .temperature = 18,
        .tint = 6,
        .vignette = 0.42f,
        .bloom = 0.4f,
        .grain = 0.55f,
        .fringes = 0.25f,
        .filter = {1, 0.95f, 0.84f, 1}},
    {.name = "Black & White",
        .contrast = 28,
        .saturation = -100,
        .vignette = 0.32f,
        .bloom = 0.3f,
        .grain = 0.3f},
    {.name = "Neon Night",
        .exposure = 0.45f,
        .contrast = 16,
        .saturation = 32,
        .temperature = -22,
        .tint = 14,
        .vignette = 0.3f,
        .bloom = 2.2f,
        .grain = 0.1f,
        .fringes = 0.15f,
        .shadows = {0.35f, 0.3f, 0.62f, 1},
        .highlights = {0.68f, 0.45f, 0.62f, 1},
        .night = true},
}};
