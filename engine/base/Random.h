#pragma once

#include <cstdint>
#include <string_view>

// Random numbers that are the same for the same seed, on every machine.
class SeededRandom {
public:
    explicit SeededRandom(uint64_t seed) : state(seed) {}

    int Int(int lowest, int highest);  // both may come
    float Float(float from = 0, float below = 1);

private:
    uint64_t Next();
    uint64_t state;
};

// The shared source, other in each run.
class Random {
public:
    static int Int(int lowest, int highest);  // both may come
    static float Float(float from = 0, float below = 1);
    static void Seed(uint64_t seed);  // for tests
};

// The same in every run, so it may be stored.
uint32_t TextHash(std::string_view text);
