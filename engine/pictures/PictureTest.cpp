#include "engine/pictures/Picture.h"

#include <gtest/gtest.h>
#include <turbojpeg.h>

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

TEST(Picture, ShowsJpegsMadeForPrinting) {
    const std::vector<uint8_t> inks(16 * 16 * 4, 0xFF);  // white paper
    std::vector<uint8_t> red = inks;
    for (size_t i = 0; i < red.size(); i += 4)
        red[i + 1] = red[i + 2] = 0;
    for (const auto& [pixels, colour] : {std::pair(&inks, 0xFFFFFFFF), {&red, Red}}) {
        uint8_t* file = nullptr;
        unsigned long size = 0;
        tjhandle writer = tjInitCompress();
        ASSERT_EQ(tjCompress2(writer, pixels->data(), 16, 0, 16, TJPF_CMYK, &file, &size,
                      TJSAMP_444, 100, 0),
            0);
        const PictureData read = ReadPicture({file, size});
        tjFree(file);
        tjDestroy(writer);
        ASSERT_EQ(read.width, 16);
        for (int shift = 0; shift < 32; shift += 8)
            EXPECT_NEAR(read.At(8, 8) >> shift & 0xFF, colour >> shift & 0xFF, 3);
    }
}

TEST(Picture, ShowsWhatThereIsOfACutOffJpeg) {
    std::vector<uint8_t> file = WriteJpeg(PictureData::Filled(64, 256, Red), 95);
    file.resize(file.size() - 40);
    const PictureData read = ReadPicture(file);
    ASSERT_EQ(read.height, 256);
    EXPECT_GT(read.At(8, 250) & 0xFF, 0xF0u);
}

// Its table of codes is longer than any may be, and was read into the memory behind it.
TEST(Picture, IsEmptyWhenAJpegHasTooManyCodes) {
    constexpr uint8_t Codes = 255, Lengths = 16, Longest = 2;
    std::vector<uint8_t> table = {0xFF, 0xC4, 0, 0, 0};
    table.resize(table.size() + Lengths - Longest);
    table.insert(table.end(), Longest, Codes);
    table.resize(table.size() + Longest * Codes);
    table[2] = uint8_t((table.size() - 2) >> 8);
    table[3] = uint8_t(table.size() - 2);

    std::vector<uint8_t> file = WriteJpeg(PictureData::Filled(16, 16, Red), 95);
    file.insert(file.begin() + 2, table.begin(), table.end());
    EXPECT_TRUE(ReadPicture(file).Empty());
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
