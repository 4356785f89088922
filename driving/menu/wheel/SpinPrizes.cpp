/*
 * Draws a prize by weight and counts the day's spins in the preferences. As long as the day has
 * brought no big prize, a small one may be exchanged for a second draw among big ones, with a
 * chance that rises from the fourth spin and is certain at the sixth. The very first spin draws
 * among the big ones directly.
 */
#include "driving/menu/wheel/SpinPrizes.h"

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <span>

namespace {

constexpr const char *Day = "Game_Spin_DayDate", *Count = "Game_Spin_DayCount",
                     *Big = "Game_Spin_DayBig", *FirstDone = "Game_Spin_FirstDone";

struct Chance {
    int prize, weight;
};
// The weights add up to 100 and so read as percentages: the big prizes 0, 4 and 6 come in 12 of
// 100 plain draws.
constexpr Chance Chances[] = {{0, 4}, {1, 20}, {2, 12}, {3, 20}, {4, 2}, {5, 20}, {6, 6}, {7, 16}};
constexpr int BigPrizeMin = 200'000;
constexpr Chance BigChances[] = {{6, 50}, {4, 30}, {0, 20}};
// By the number of the day's spin: that a small prize becomes a big one, as long as there was none.
constexpr float PityChance[] = {0, 0, 0, 0, 0.35f, 0.6f, 1};

int Draw(std::span<const Chance> chances) {
    int sum = 0;
    for (const Chance& each : chances)
        sum += each.weight;
    int left = Random::Int(0, sum - 1);
    // Takes off one weight after another until the rest falls within one. In Chances, 25 becomes
    // 21 after prize 0 and 1 after prize 1, so it lands on prize 2.
    for (const Chance& each : chances) {
        if (left < each.weight) return each.prize;
        left -= each.weight;
    }
    return chances.back().prize;
}

}  // namespace

int SpinPrizes::PickPrizeIndex() {
    const std::string today = DateText(Clock::Local(), "yyyyMMdd");
    // Any other date starts the count anew, even an earlier one.
    if (Preferences::GetText(Day) != today) {
        Preferences::SetText(Day, today);
        Preferences::SetInt(Count, 0);
        Preferences::SetInt(Big, 0);
    }
    const int spin = std::max(Preferences::GetInt(Count), 0) + 1;
    const float pity = PityChance[std::min<size_t>(spin, std::size(PityChance) - 1)];

    // The very first spin of all is to be remembered.
    int prize = Preferences::GetInt(FirstDone) ? Draw(Chances) : Draw(BigChances);
    // Captured by reference, so the later call judges the prize after a second draw.
    const auto big = [&prize] { return coins[prize] >= BigPrizeMin; };
    if (!big() && Preferences::GetInt(Big) != 1 && Random::Float() < pity) prize = Draw(BigChances);

    Preferences::SetInt(FirstDone, 1);
    Preferences::SetInt(Count, spin);
    if (big()) Preferences::SetInt(Big, 1);
    Preferences::Save();
    return prize;
}

std::string SpinPrizes::FormatShort(int amount) {
    constexpr int Thousand = 1'000, Million = 1'000'000;
    if (amount >= Million && amount % Million == 0) return Digits(amount / Million) + "M";
    if (amount >= Thousand && amount % Thousand == 0) return Digits(amount / Thousand) + "K";
    return NumberText(amount, "N0");
}
