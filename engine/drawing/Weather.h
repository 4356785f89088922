#pragma once

#include "engine/base/Math.h"
#include "engine/drawing/Sky.h"

// What the weather does to a scene: scene.Settings<Weather>(). It is laid over the scene's own sky
// and lights for the picture alone. Nobody reads back a dimmed sun, and night may fall in the rain.
struct Weather {
    float rain = 0;   // 0 dry, 1 pouring: clouds close, light falls, and the air grows thick
    float wet = 0;    // how dark and glossy the ground is
    float pools = 0;  // how full its puddles are
    float flash = 1;  // lightning makes the light that many times as strong
    std::vector<float4> roofs;  // west, south, east and north of what stays dry; the first 24 count
    std::vector<float3> lamps;  // which wet ground mirrors, although they shine elsewhere; up to 16

    SkySettings Over(const SkySettings& dry) const;
    float SunShare(const SkySettings& dry) const;  // what comes through the clouds

    bool operator==(const Weather&) const = default;
};
