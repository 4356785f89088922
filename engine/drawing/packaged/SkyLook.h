#pragma once

#include "engine/base/Math.h"

#include <string_view>

// What a sky is painted from. Colours are linear; 1 is a white wall at noon.
struct SkyLook {
    std::string_view name;
    float3 zenith;
    float3 horizon;  // on the sun's side
    float3 horizonOpposite;
    float3 ground;
    float3 glow;   // around the sun
    float clouds;  // how much of the sky they take
    float3 cloudLight, cloudShade;
    float stars = 0;
    bool hall = false;  // paint and chrome mirror a hall with long lamps; the sky is seen through
                        // its gate
};

// One of "morning", "day", "evening", "night", "rain" and "hall"; none if the name is unknown.
const SkyLook* FindSky(std::string_view name);

float3 SkyColour(const SkyLook& look, float3 direction);

// As above, with the soft dark line of treetops that gives glass and paint something to mirror.
float3 MirroredColour(const SkyLook& look, float3 direction);
