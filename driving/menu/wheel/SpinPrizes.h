#pragma once

#include <array>
#include <string>

// What the lucky wheel gives, and how often. Nobody has to wait for a large prize all day long.
class SpinPrizes {
public:
    static constexpr std::array coins{
        1'000'000, 25'000, 100'000, 35'000, 500'000, 50'000, 200'000, 75'000};
    static constexpr int Jackpot = 0;

    static int PickPrizeIndex();                 // draws one, and remembers that it was drawn today
    static std::string FormatShort(int amount);  // "25K"
};
