#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Math.h"

// The pure colour at a place of the rainbow, from red at 0 round to red at 1.
inline Colour Rainbow(float hue) {
    const auto part = [hue](float shift) {
        return Clamp01(std::abs(std::fmod(hue * 6 + shift, 6.0f) - 3) - 1);
    };
    return {part(0), part(4), part(2), 1};
}
