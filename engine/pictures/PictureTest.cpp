#include "engine/pictures/Picture.h"

#include <gtest/gtest.h>

namespace {

constexpr uint32_t Red = 0xFF0000FF, Green = 0xFF00FF00, Blue = 0xFFFF0000, Clear = 0x00000000;

PictureData FourColours() {
    return {2, 2, {Red, Green, Blue, Clear}};
}

}  // namespace

TEST(Picture, ComesBackFromPngAsItWas) {
    const PictureData read = ReadPicture(WritePng(FourColours()));
    EXPECT_EQ(read.width, 2);
    EXPECT_EQ(read.pixels, FourColours().pixels);
}

TEST(Picture, KeepsItsLowerRowBelowInJpeg) {
    PictureData picture = PictureData::Filled(16, 16, Blue);
    std::fill_n(picture.pixels.begin(), 8 * 16, Red);
    const PictureData read = ReadPicture(WriteJpeg(picture, 95));
    ASSERT_EQ(read.height, 16);
    EXPECT_GT(read.At(8, 2) & 0xFF, 0xF0u);
    EXPECT_LT(read.At(8, 13) & 0xFF, 0x10u);
}

TEST(Picture, IsEmptyWhenBroken) {
    std::vector<uint8_t> torn = WritePng(FourColours());
    torn.resize(torn.size() / 2);
    EXPECT_TRUE(ReadPicture(torn).Empty());

    std::vector<uint8_t> gigantic = WritePng(FourColours());
    gigantic[16] = 0x10;  // the width's highest byte
    EXPECT_TRUE(ReadPicture(gigantic).Empty());

    EXPECT_TRUE(ReadPicture({}).Empty());
    EXPECT_TRUE(WritePng({}).empty());
}

TEST(Picture, HalvesDownToOnePixel) {
    EXPECT_EQ(Halved(FourColours()).pixels, std::vector<uint32_t>{0xBF404040});
    const PictureData line = Halved(PictureData::Filled(5, 1, Green));
    EXPECT_EQ(line.width, 2);
    EXPECT_EQ(line.pixels, std::vector<uint32_t>(2, Green));
}
