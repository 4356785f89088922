#pragma once

#include "engine/base/Colour.h"
#include "engine/scenes/Scenes.h"

// Sky, air and eye of a scene: scene.Settings<SkySettings>(). Those of the active scene are shown.
// The four hours of the game are ready-made. Written values read back exactly.
struct SkySettings {
    std::string picture;  // a packaged sky: "morning", "day", "evening", "night" or "rain"
    // The one into which it changes, how far it has done so, and how bright that is beside it.
    std::string next;
    float nextShare = 0, nextLight = 1;
    float intensity = 30'000;  // of the light that comes from the sky
    float diffuse = 1;         // scales its soft part only
    Colour tint{1, 1, 1, 1};
    float overcast = 0;    // how much of it the clouds of "rain" hide
    float cloudLight = 1;  // and how bright those are

    bool fog = true;
    Colour fogColour{0.44f, 0.62f, 0.92f, 1};
    float fogDensity = 0.001f, fogMost = 0.7f, fogStart = 25;

    float aperture = 16, shutter = 1 / 125.0f, sensitivity = 100;
    float glow = 0.35f;  // of lamps and lit windows
    float bloom = 0.06f;
    float wet = 0;

    static SkySettings Day();
    static SkySettings Evening();
    static SkySettings Night();
    static SkySettings Rain();

    bool operator==(const SkySettings&) const = default;
};

// For a scene's table: a packaged sky is read while frames go on.
Asset SkyAsset(std::string picture);
