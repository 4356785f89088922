#include "bus_company/look/CorvaFont.h"

#include "engine/base/Preferences.h"
#include "engine/canvas/Kit.h"
#include "engine/objects/TestScene.h"

namespace {

enum Size { Small, Normal, Large, ExtraLarge };

class TextSize : public TestScene {
protected:
    Box& screen = *Canvas::Make("Screen").Get<Box>();
};

TEST_F(TextSize, ScalesWhatWasBuilt) {
    struct Case {
        const char* what;
        Size chosen;
        int built, bestFitFrom;
        bool wrap;
        int size, smallest, largest;  // the last two only with best fit
    };
    const Case cases[] = {
        {"nothing is smaller than 16", Normal, 12, 0, true, 16, 0, 0},
        {"half goes to the even side", Large, 30, 0, true, 34, 22, 34},
        {"smaller", Small, 20, 0, true, 18, 16, 18},
        {"smaller, but not below 16", Small, 17, 0, true, 16, 16, 16},
        {"a button's label", ExtraLarge, 20, 9, true, 26, 16, 26},
        {"wrapped text may shrink again", ExtraLarge, 30, 0, true, 39, 22, 39},
        {"no room to grow into", ExtraLarge, 20, 0, false, 20, 0, 0},
        {"but to shrink", Small, 20, 0, false, 18, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        CorvaFont::Set(c.chosen);
        Text& text = AddText(
            screen, "Malang", {.font = c.built, .wrap = c.wrap, .bestFitFrom = c.bestFitFrom});
        CorvaFont::Apply(text);
        EXPECT_EQ(text.Format().size, c.size);
        EXPECT_EQ(text.Format().bestFit, c.largest > 0);
        if (!text.Format().bestFit) continue;
        EXPECT_EQ(text.Format().smallest, c.smallest);
        EXPECT_EQ(text.Format().largest, c.largest);
    }
}

TEST_F(TextSize, ReachesEveryTextAndGoesBackExactly) {
    screen.Owner().Add<CorvaFontScaler>();
    const Text& label = AddText(screen, "DEPART", {.font = 20, .bestFitFrom = 17});
    Box& closed = screen.Add({.name = "Closed"});
    closed.Owner().SetActive(false);
    const Text& hidden = AddText(closed, "Later", {.font = 20});
    const TextFormat built = label.Format(), hiddenBuilt = hidden.Format();

    World::Step(0.4f);
    CorvaFont::Set(ExtraLarge);
    EXPECT_EQ(label.Format().largest, 26);
    EXPECT_EQ(hidden.Format().size, 26);
    const Text& later = AddText(screen, "New", {.font = 20});
    World::Step(0.4f);
    EXPECT_EQ(later.Format().size, 26);

    CorvaFont::Next();
    EXPECT_EQ(CorvaFont::Index(), Small);
    CorvaFont::Next();
    EXPECT_EQ(label.Format(), built);
    EXPECT_EQ(hidden.Format(), hiddenBuilt);
}

TEST_F(TextSize, RaisesSmallPrintWithinAText) {
    screen.Owner().Add<CorvaFontScaler>();
    Text& text = AddText(screen, "");
    World::Step(0.4f);
    text.Set("<size=12>a</size> <size=20>b</size> <size=>c</size> <size=9");
    World::Step(0.4f);
    EXPECT_EQ(text.Get(), "<size=16>a</size> <size=20>b</size> <size=>c</size> <size=9");
}

TEST_F(TextSize, IsNormalUnlessChosen) {
    EXPECT_EQ(CorvaFont::Index(), Normal);
    Preferences::SetInt(CorvaFont::PREF, 9);
    EXPECT_EQ(CorvaFont::Index(), ExtraLarge);
}

}  // namespace
