#include "content/liveries/Liveries.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// Saves keep a livery's place in the sorted list, so new ones may only come after the old ones.
TEST(Liveries, StandInTheOrderOfTheirNumbers) {
    const std::vector<std::string>& names = LiveryNames();
    EXPECT_TRUE(std::ranges::is_sorted(names));
    ASSERT_GE(names.size(), 10u);
    EXPECT_EQ(names[0], "01_nusantara");
    EXPECT_EQ(names[9], "10_garuda");
}

TEST(Liveries, DressBothFlanksAlike) {
    const PictureData picture = DrawLivery("01_nusantara", 256);
    ASSERT_EQ(picture.height, 128);
    for (int x = 0; x < picture.width; x++) {
        for (int y = 0; y < picture.height / 2; y++) {
            ASSERT_EQ(picture.At(x, y), picture.At(picture.width - 1 - x, y + picture.height / 2));
        }
    }
    EXPECT_TRUE(DrawLivery("99_unknown").Empty());
}

}  // namespace
