#pragma once

#include "engine/base/Math.h"

#include <string>

// Sound in the making, from -1 to 1, with a left and a right side.
struct Track {
    static constexpr int Rate = 44'100;

    // In a loop, what hangs over the end sounds on at the beginning.
    explicit Track(double seconds, bool loops = false)
        : samples(static_cast<size_t>(seconds * Rate)), loops(loops) {}

    std::vector<float2> samples;
    bool loops;
    float quality = 0.5f;  // of 1, when it is packed

    // Adds what `next` gives for each moment, in seconds from the start. Pan goes from -1, left, to
    // 1, right.
    template <class Next> void Add(double start, double seconds, float pan, Next next) {
        const float2 sides(std::sqrt(1 - pan), std::sqrt(1 + pan));
        const auto count = static_cast<size_t>(seconds * Rate);
        auto at = static_cast<size_t>(start * Rate);
        for (size_t i = 0; i < count; ++i, ++at) {
            if (at >= samples.size()) {
                if (!loops) return;
                at -= samples.size();
            }
            samples[at] += sides * next(static_cast<float>(i) / Rate);
        }
    }

    void FadeOut(float seconds);
    void AddRoom(float share, float seconds);  // the echo of a room that rings that long
    void Soften(float open);                   // as LowPass does
    void SetPeak(float peak);                  // the loudest sample; what comes near it is softened
};
