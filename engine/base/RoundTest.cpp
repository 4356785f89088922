/*
 * Sends the same values through the three roundings for int, then tries the upper edge of int64_t.
 */
#include "engine/base/Round.h"

#include <gtest/gtest.h>

TEST(Round, KnowsThreeWaysAndNeverLeavesTheRange) {
    constexpr double Infinite = std::numeric_limits<double>::infinity();
    struct Case {
        double value;
        int halfEven, halfAway, cut;
    };
    // 0.49999999999999994 is the largest double below one half: adding 0.5 and cutting would
    // wrongly give 1.
    const Case cases[] = {
        {2.5, 2, 3, 2},
        {3.5, 4, 4, 3},
        {-2.5, -2, -3, -2},
        {-0.7, -1, -1, 0},
        {0.49999999999999994, 0, 0, 0},
        {1e10, INT_MAX, INT_MAX, INT_MAX},
        {-Infinite, INT_MIN, INT_MIN, INT_MIN},
        {std::nan(""), 0, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.value);
        EXPECT_EQ(HalfEven<int>(c.value), c.halfEven);
        EXPECT_EQ(HalfAway<int>(c.value), c.halfAway);
        EXPECT_EQ(Cut<int>(c.value), c.cut);
    }
    // As a double, INT64_MAX becomes 2^63, about 9.22e18; 9.3e18 lies above it and is caught
    // before the cast.
    EXPECT_EQ(HalfAway(9.3e18), INT64_MAX);  // the largest itself is no double
}
