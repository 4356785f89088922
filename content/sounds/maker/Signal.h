#pragma once

#include <random>

// Chance, but the same in every build.
inline float Any(float from, float to) {
    static std::minstd_rand random;
    return std::uniform_real_distribution<float>(from, to)(random);
}

// Dulls what goes through it, sample by sample. The more it is open, from 0 to 1, the more of the
// high tones remain.
struct LowPass {
    float open;
    float out = 0;

    float operator()(float in) { return out += open * (in - out); }
};
