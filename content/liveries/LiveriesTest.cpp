#include "content/liveries/Liveries.h"

#include "content/liveries/Flank.h"

#include <gmock/gmock.h>

#include <algorithm>

namespace {

float Brightness(uint32_t bytes) {
    float sum = 0;
    for (int i = 0; i < 3; i++)
        sum += std::pow((bytes >> (8 * i) & 0xFF) / 255.0f, 2.2f) * float3(0.21f, 0.72f, 0.07f)[i];
    return sum;
}

// Saves keep a livery's place in the sorted list, so new ones may only come after the old ones. The
// thirtieth is what a new company wears.
TEST(Liveries, StandInTheOrderOfTheirNumbers) {
    const std::vector<std::string>& names = LiveryNames();
    EXPECT_TRUE(std::ranges::is_sorted(names));
    ASSERT_GE(names.size(), 30u);
    EXPECT_EQ(names[0], "01_khatulistiwa");
    EXPECT_EQ(names[29], "30_kelana");
}

TEST(Liveries, DressBothFlanksAlike) {
    const PictureData picture = DrawLivery("01_khatulistiwa", 256);
    ASSERT_EQ(picture.height, 256);
    for (int x = 0; x < picture.width; x++) {
        for (int y = 0; y < picture.height / 2; y++) {
            ASSERT_EQ(picture.At(x, y), picture.At(picture.width - 1 - x, y + picture.height / 2));
        }
    }
    EXPECT_TRUE(DrawLivery("99_unknown").Empty());
}

// The company's name must be easy to read wherever the paint behind it is like it the most. Under
// the windscreen, where it is small, no stripe may run behind it either.
TEST(Liveries, LeaveTheNameReadable) {
    constexpr int Width = 512;
    const float2 scale = float2(Width, Width / 2) / float2(FlankEnd, FlankTop - FlankSill);
    const auto contrasts = [&](const PictureData& picture, uint32_t letters, float2 middle,
                                   float2 size) {
        const int2 low = (middle - size / 2.0f - float2(0, FlankSill)) * scale,
                   high = (middle + size / 2.0f - float2(0, FlankSill)) * scale;
        const float light = Brightness((letters & 0xFF) << 16 | (letters & 0xFF00) | letters >> 16);
        float least = 99, most = 1;
        for (int y = low.y; y <= high.y; y++) {
            for (int x = low.x; x <= high.x; x++) {
                const float paint = Brightness(picture.At(x, y));
                const float contrast =
                    (std::max(light, paint) + 0.05f) / (std::min(light, paint) + 0.05f);
                least = std::min(least, contrast);
                most = std::max(most, contrast);
            }
        }
        return float2(least, most);
    };
    for (const std::string& name : LiveryNames()) {
        SCOPED_TRACE(name);
        const PictureData picture = DrawLivery(name, Width);
        const Lettering& letters = LetteringOn(name);
        EXPECT_GT(contrasts(picture, letters.onFlank, NamePlace, NameSize).x, 4);
        // Half of it is on this side, and each body has it at another height.
        constexpr float2 UnderTheScreen{0.25f, 1.3f}, Size{0.5f, 0.3f};
        const float2 onNose = contrasts(picture, letters.onNose, UnderTheScreen, Size);
        EXPECT_GT(onNose.x, 4);
        EXPECT_LT(onNose.y, onNose.x * 1.3f);
    }
}

}  // namespace
