#pragma once

#include "content/sounds/maker/Track.h"

#include <complex>
#include <span>

// What one can tell of a sound without an ear.

// Where most of it lies between 20 and 400 Hz.
inline float LoudestTone(std::span<const float2> samples) {
    float loudest = 0, found = 0;
    for (float hertz = 20; hertz < 400; hertz += 1) {
        std::complex<double> sum = 0, turn = 1;
        const auto step = std::polar(1.0, 2 * std::numbers::pi * hertz / Track::Rate);
        for (const float2& sample : samples)
            sum += double(sample.x) * turn, turn *= step;
        if (const auto loud = static_cast<float>(std::abs(sum)); loud > loudest)
            loudest = loud, found = hertz;
    }
    return found;
}

inline float Decibels(std::span<const float2> samples) {
    float sum = 0;
    for (const float2& sample : samples)
        sum += sample.x * sample.x;
    return 10 * std::log10(sum / float(samples.size()) + 1e-9f);
}
