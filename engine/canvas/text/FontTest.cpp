/*
 * Checks how a text is laid out: where lines break, what tags do, which size best fit takes, which
 * lines are cut and where the glyphs lie. Several boxes are built from TextWidth of a piece of the
 * text, so those cases hold without knowing how wide the font's letters are. The last tests look
 * behind the glyphs at the texture with their pictures, and at how long it lives.
 */
#include "engine/canvas/text/Font.h"

#include "engine/base/TestWorld.h"

#include <algorithm>

namespace {

class FontTest : public TestWorld {};

// Starts inside out, so that the first glyph sets all four sides. Without glyphs it stays inside
// out.
Rect Around(const TextLayout& layout) {
    Rect all{1e6f, 1e6f, -1e6f, -1e6f};
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        all = {std::min(all.left, glyph.place.left), std::min(all.bottom, glyph.place.bottom),
            std::max(all.right, glyph.place.right), std::max(all.top, glyph.place.top)};
    }
    return all;
}

TEST_F(FontTest, LinesBreakWhereAReaderWouldBreakThem) {
    struct Case {
        const char* what;
        const char* text;
        const char* longest;  // what the box is just wide enough for
        int lines;
    };
    // A box as wide as "Bus to" has no room for "Bali", hence two lines. The case with line breaks
    // gets a box wide enough for all its words, so its three lines come from the two breaks alone,
    // the empty line counted.
    const Case cases[] = {
        {"it fits exactly", "Bus to Bali", "Bus to Bali", 1},
        {"between words", "Bus to Bali", "Bus to", 2},
        {"spaces at a line's end need no room", "Bus to   Bali", "Bus to", 2},
        {"where the text says so", "Bus\n\nto Bali", "Bus to Bali", 3},
        {"after a hyphen between names", "Surabaya-Malang", "Surabaya-", 2},
        {"within a word that is too long for any line", "Pneumonia", "Pneum", 2},
        {"nothing is one empty line", "", "", 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const TextFormat format{.size = 20};
        // So high that no line is cut and the width alone decides.
        const float2 box{TextWidth(c.longest, format), 200};
        const TextLayout layout = LayText(c.text, format, box, 1);
        EXPECT_EQ(layout.lines, c.lines);
        EXPECT_LE(layout.size.x, box.x + 0.1f);
        EXPECT_FLOAT_EQ(TextHeight(c.text, format, box.x), layout.size.y);
    }
}

TEST_F(FontTest, TagsStyleTheirTextAndTakeNoRoom) {
    const TextFormat format{.size = 20};
    const float plain = TextWidth("Total Rp 500", format);
    EXPECT_FLOAT_EQ(TextWidth("Total <color=#FFC400>Rp 500</color>", format), plain);
    EXPECT_FLOAT_EQ(
        TextWidth("Total <COLOR=#ffc400><SIZE=20>Rp 500</SIZE></COLOR>", format), plain);
    EXPECT_GT(TextWidth("Total <size=30>Rp 500</size>", format), plain);
    EXPECT_GT(TextWidth("Total <none>Rp 500", format), plain) << "no tag, so it is shown";
    EXPECT_GT(TextWidth("Total <b>Rp 500</b>", {.size = 20, .tags = false}), plain);

    const TextLayout layout = LayText("a<color=#FFC400>b</color>c", format, {200, 40}, 1);
    ASSERT_EQ(layout.glyphs.size(), 3u);
    EXPECT_EQ(layout.glyphs[0].colour, 0u);
    // Red is the lowest byte and full cover the highest: FF, C4, 00 becomes 0xFF00C4FF.
    EXPECT_EQ(layout.glyphs[1].colour, 0xFF00C4FF);
    EXPECT_EQ(layout.glyphs[2].colour, 0u);
}

TEST_F(FontTest, BestFitTakesTheLargestSizeThatFits) {
    const TextFormat format{.bestFit = true, .smallest = 10, .largest = 40};
    const auto sizeIn = [&](float2 box) {
        return LayText("Workshop open", format, box, 1).fontSize;
    };
    const auto width = [](int size) { return TextWidth("Workshop open", {.size = size}); };

    EXPECT_EQ(sizeIn({1000, 1000}), 40);
    // One unit to spare keeps rounding from deciding. The height of 32 stops a larger size from
    // escaping into a second line.
    EXPECT_EQ(sizeIn({width(25) + 1, 32}), 25) << "one line";
    EXPECT_EQ(sizeIn({TextWidth("Workshop", {.size = 30}) + 1, 80}), 30)
        << "two lines, no word broken";
    EXPECT_EQ(sizeIn({20, 20}), 10);
}

TEST_F(FontTest, OnlyLinesThatDoNotFitAreCut) {
    const char* const text = "one\ntwo\nthree";
    EXPECT_EQ(LayText(text, {.size = 20}, {100, 50}, 1).lines, 2);
    EXPECT_EQ(LayText(text, {.size = 20, .cut = false}, {100, 50}, 1).lines, 3);
    EXPECT_EQ(LayText(text, {.size = 20}, {100, 20}, 1).lines, 1) << "a little air may be missing";
    EXPECT_EQ(LayText(text, {.size = 20}, {100, 0}, 1).lines, 0);
}

TEST_F(FontTest, CapitalsStandInTheMiddleOfAButton) {
    for (int size : {12, 16, 20, 24, 36}) {
        SCOPED_TRACE(size);
        const TextFormat format{.size = size, .align = Align::Centre};
        const Rect ink = Around(LayText("HEM", format, {200, 50}, 1));
        EXPECT_NEAR(ink.Centre().x, 100, 1);
        // y runs up from the box's upper left corner, so the middle of a height of 50 lies at -25.
        EXPECT_NEAR(ink.Centre().y, -25, 1);
    }
}

TEST_F(FontTest, LettersAreDrawnAsLargeAsTheyAppear) {
    const TextFormat format{.size = 16};
    const float2 box{200, 40};
    for (float scale : {1.0f, 1.37f, 3.0f}) {
        SCOPED_TRACE(scale);
        const TextLayout layout = LayText("Ơ", format, box, scale);
        ASSERT_EQ(layout.glyphs.size(), 1u);
        const TextLayout::Glyph& glyph = layout.glyphs[0];
        const float left = glyph.place.left * scale;
        EXPECT_NEAR(left, std::round(left), 0.001f) << "on a whole pixel";
        // Both sides are in pixels: the share of the texture times its height, and the place times
        // the scale. When they agree, one pixel of the picture covers one pixel of the screen.
        EXPECT_NEAR((glyph.uv.w - glyph.uv.y) * layout.Letters()->Height(),
            glyph.place.Height() * scale, 0.01f);
    }
}

TEST_F(FontTest, EveryNeededLetterHasItsOwnPicture) {
    const char* const text = "ÄößŁąęźĞğİışçñ¿ãõẤẫỮựđơạỹ·–−×²°•●→✓";
    const TextLayout layout = LayText(text, {.size = 16}, {1000, 40}, 1);
    std::vector<std::pair<float, float>> pictures;
    for (const TextLayout::Glyph& glyph : layout.glyphs)
        pictures.emplace_back(glyph.uv.x, glyph.uv.y);
    // Equal pictures become neighbours, which is all that adjacent_find sees. Letters that no font
    // knows share glyph 0 of the first face.
    std::ranges::sort(pictures);
    EXPECT_EQ(pictures.size(), 35u);
    EXPECT_EQ(std::ranges::adjacent_find(pictures), pictures.end())
        << "two look the same: both are missing";
}

TEST_F(FontTest, ATextKeepsItsLettersWhenTheirPageIsFull) {
    std::optional<TextLayout> first = LayText("Kelvane", {.size = 16}, {200, 40}, 1);
    const Ref<Texture> page = first->Letters();
    TextLayout later;
    // Each size needs new pictures, so the page fills up until a layout lands on another one. The
    // bound ends the loop if none does.
    for (int size = 100; size < 400 && (!later.page || later.Letters() == page); size++) {
        later = LayText("Kelvane", {.size = size}, {2000, 500}, 1);
    }
    EXPECT_NE(later.Letters(), page);
    EXPECT_EQ(later.glyphs.size(), 7u);
    EXPECT_TRUE(page);
    // The last owner of the old page goes here, and the page's destructor destroys the texture.
    first.reset();
    EXPECT_FALSE(page) << "nobody shows it any more";
}

}  // namespace
