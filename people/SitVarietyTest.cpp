#include "people/SitVariety.h"

#include <gtest/gtest.h>

// Also where the numbers run over.
TEST(SitVariety, SharesOutThePosesByTheirWeights) {
    constexpr SitVariety::Weights Weights{0, 75, 25, 0};
    std::array<int, 4> picked{};
    for (uint32_t person = 0; person < 1000; person++)
        picked[SitVariety::Pick(person * 4'294'967, Weights)]++;
    EXPECT_EQ(picked[0] + picked[3], 0);
    EXPECT_NEAR(picked[1], 750, 60);
    EXPECT_EQ(SitVariety::Pick(7, {}), 0u);
}
