/*
 * Checks the bounds and the even spread of the numbers, and pins hashes to fixed values.
 */
#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <climits>

TEST(Random, GivesEveryNumberOfItsRange) {
    SeededRandom dice(7);
    int count[7] = {};
    for (int i = 0; i < 6000; i++)
        count[dice.Int(1, 6)]++;
    EXPECT_EQ(count[0], 0);
    // Each side is due 1,000 times; 850 leaves room for some unevenness.
    EXPECT_GT(*std::min_element(count + 1, count + 7), 850);
    for (int i = 0; i < 1000; i++) {
        const float share = dice.Float();
        ASSERT_TRUE(share >= 0 && share < 1);
    }
    EXPECT_EQ(dice.Int(5, 5), 5);
    EXPECT_EQ(dice.Int(5, 1), 5);
    // Counted in 32 bits, this range would have 0 numbers and the remainder would divide by zero.
    dice.Int(INT_MIN, INT_MAX);
}

// Saves hold what these once gave.
TEST(Random, IsTheSameInEveryRun) {
    EXPECT_EQ(SeededRandom(1).Int(0, 999'999), SeededRandom(1).Int(0, 999'999));
    EXPECT_EQ(TextHash(""), 2'166'136'261u);
    EXPECT_EQ(TextHash("foobar"), 0xBF9CF968u);
}
