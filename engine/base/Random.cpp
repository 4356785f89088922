/*
 * Turns one 64-bit state into numbers: Next moves and stirs it, Int and Float cut the result to
 * their range, and Random passes its calls to one generator for each thread.
 */
#include "engine/base/Random.h"

#include <random>

static thread_local SeededRandom shared(std::random_device{}());

// Steps that are far apart, each stirred well (the "splitmix" generator).
uint64_t SeededRandom::Next() {
    uint64_t mixed = state += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
    return mixed ^ (mixed >> 31);
}

int SeededRandom::Int(int lowest, int highest) {
    if (highest <= lowest) return lowest;
    // In 64 bits, since INT_MIN to INT_MAX has 4,294,967,296 numbers, more than an int can count.
    return int(lowest + int64_t(Next() % uint64_t(int64_t(highest) - lowest + 1)));
}

float SeededRandom::Float(float from, float below) {
    constexpr int Bits = 24;  // as many as a float holds
    // The random share is at most 16,777,215 / 16,777,216, so it stays below 1.
    return from + (below - from) * float(Next() >> (64 - Bits)) / float(1 << Bits);
}

int Random::Int(int lowest, int highest) {
    return shared.Int(lowest, highest);
}
float Random::Float(float from, float below) {
    return shared.Float(from, below);
}
void Random::Seed(uint64_t seed) {
    shared = SeededRandom(seed);
}

uint32_t TextHash(std::string_view text) {
    uint32_t hash = 2'166'136'261;
    // Through uint8_t, as char is signed on some machines and bytes above 127 would then give
    // another hash.
    for (const char c : text)
        hash = (hash ^ uint8_t(c)) * 16'777'619;
    return hash;
}
