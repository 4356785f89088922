#pragma once

#include <array>
#include <cstdint>

// Knuth's subtractive generator. The job board shows the same offers to everybody on the same day,
// so its very numbers count: no other generator will do.
class SubtractiveRandom {
public:
    explicit SubtractiveRandom(int seed);

    int Next(int below) { return int(NextDouble() * below); }  // 0 and up
    double NextDouble();                                       // 0 to 1

private:
    static constexpr int Size = 55;
    std::array<int64_t, Size + 1> table{};  // counted from 1
    int first = 0, second = 21;
};
