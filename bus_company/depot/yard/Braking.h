#pragma once

#include <algorithm>
#include <cmath>

constexpr float NoLimit = 99;  // m/s

// The speed from which a bus comes to stand within so many metres.
inline float StopWithin(float metres) {
    constexpr float Brake = 2.4f;  // m/s2
    return std::sqrt(2 * Brake * std::max(0.0f, metres));
}
