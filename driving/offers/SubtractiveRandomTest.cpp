#include "driving/offers/SubtractiveRandom.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

// The file of the preferences may hold any number, and the boards of ordinary days stay as they
// are.
TEST(SubtractiveRandom, DrawsTheSameNumbersFromEachSeed) {
    using Int = std::numeric_limits<int>;
    struct Case {
        const char* what;
        int seed, draws[4];
    };
    const Case cases[] = {
        {"the hundredth day", 99'700, {1'138'312'204, 1'403'378'606, 1'869'756'683, 1'757'372'971}},
        {"the largest", Int::max(), {1'559'595'546, 1'755'192'844, 1'649'316'172, 1'198'642'031}},
        {"the smallest", Int::min(), {534'011'718, 237'820'880, 1'002'897'804, 1'657'007'234}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        SubtractiveRandom random(c.seed);
        for (int draw : c.draws)
            EXPECT_EQ(std::llround(random.NextDouble() * Int::max()), draw);
        for (int i = 0; i < 10'000; ++i) {
            const int next = random.Next(3);
            ASSERT_TRUE(next >= 0 && next < 3);
        }
    }
}
