/*
 * Checks the short, long and alpha forms and the words, and that wrong lengths, stray characters
 * and parts of words give nothing.
 */
#include "engine/base/Colour.h"

#include <gtest/gtest.h>

TEST(Colour, ReadsWhatWebPagesWrite) {
    EXPECT_EQ(ReadColour("#E8A33D"), Hex(0xE8A33D));
    EXPECT_EQ(ReadColour("#f80"), Hex(0xFF8800));
    EXPECT_EQ(ReadColour("#FF880000"), Hex(0xFF8800, 0));
    EXPECT_EQ(ReadColour("Navy"), Hex(0x000080));
    for (const char* text :
        {"", "#", "#12", "#12345", "#GG0000", "#12 456", "E8A33D", "#-12345", "nav"}) {
        EXPECT_EQ(ReadColour(text), std::nullopt) << text;
    }
}
