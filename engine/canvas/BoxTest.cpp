/*
 * Checks where boxes come to lie for given anchors, pivots, offsets, scale and turn, and how a
 * canvas scales with its window. The tests build or change boxes on the fixture's canvas and ask
 * at once for corners, sizes or hits, without running a layout in between. Expected places are in
 * canvas units, with y up.
 */
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Kit.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

using BoxTest = CanvasTest;

TEST_F(BoxTest, LiesWhereItsStyleSays) {
    struct Case {
        const char* what;
        BoxStyle style;
        Rect place;  // on a parent of 200 x 100 whose lower left corner is at 100, 100
    };
    // In the first case the anchor is the parent's upper left corner, (100, 200). pos moves the
    // box's own upper left corner to (124, 184), and the size reaches right to 174 and down to
    // 164. On a stretched box a negative size is a margin: 200 - 20 leaves 180, from 110 to 290.
    const Case cases[] = {
        {"from the upper left", {.pos = {24, -16}, .size = {50, 20}}, {124, 164, 174, 184}},
        {"in the middle", {.anchor = {0.5f, 0.5f}, .size = {50, 20}}, {175, 140, 225, 160}},
        {"by its own centre", {.pivot = float2(0.5f), .pos = {24, -16}, .size = {50, 20}},
            {99, 174, 149, 194}},
        {"over the upper edge",
            {.anchor = {0, 1},
                .anchorTo = float2(1, 1),
                .pivot = float2(0.5f, 1),
                .size = {-20, 10}},
            {110, 190, 290, 200}},
        {"all over, with a margin",
            {.anchor = {0, 0}, .anchorTo = float2(1, 1), .size = {-20, -10}}, {110, 105, 290, 195}},
    };
    // The pivot follows the anchor to (0, 0), so pos is the lower left corner.
    Box& parent = screen.Add({.anchor = {0, 0}, .pos = {100, 100}, .size = {200, 100}});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const auto corners = parent.Add(c.style).Corners();
        EXPECT_THAT(corners, testing::ElementsAreArray(c.place.Corners()));
    }
}

TEST_F(BoxTest, EveryValueCanBeSetInAnyOrder) {
    Box& box = screen.Add();
    box.SetOffsets({10, 20}, {-30, -40});
    box.SetPivot({0, 0});
    box.SetAnchors({0, 0}, {1, 1});
    EXPECT_EQ(box.Size(), float2(-40, -60));
    // Once the anchors span the parent, size is added to its 1280 x 720: 1280 - 40 and 720 - 60.
    EXPECT_EQ(box.Width(), 1240);
    EXPECT_EQ(box.Height(), 660);

    box.Fill(5);
    EXPECT_EQ(box.OffsetMin(), float2(5, 5));
    EXPECT_EQ(box.OffsetMax(), float2(-5, -5));
}

TEST_F(BoxTest, ScaleAndTurnActAboutThePivotAndKeepTheSize) {
    Box& box = screen.Add(
        {.anchor = {0, 0}, .pivot = float2(0, 0), .pos = {100, 100}, .size = {40, 20}});
    box.SetScale({-1, 2});
    EXPECT_EQ(box.Width(), 40);
    // Mirrored, the width of 40 runs left from the pivot to 60, and the doubled height reaches
    // 140. The corners keep their order, so the former right side comes last although it now lies
    // on the left.
    EXPECT_THAT(box.Corners(),
        ElementsAre(float2(100, 100), float2(100, 140), float2(60, 140), float2(60, 100)));
    EXPECT_TRUE(box.Has({70, 130}));
    // Inside the box as it lay before mirroring.
    EXPECT_FALSE(box.Has({110, 110}));

    box.SetScale(1);
    box.SetTurn(90);
    // Corner 3 is the lower right one, (40, 0) from the pivot, which a quarter turn takes to (0,
    // 40). The turn rounds, hence the tolerance.
    EXPECT_LT(glm::distance(box.Corners()[3], float2(100, 140)), 0.01f)
        << "to the left, like a positive angle";
}

TEST_F(BoxTest, TheCanvasFollowsTheWindow) {
    struct Case {
        const char* what;
        int2 window;
        float2 reference;
        float match, scale;
    };
    // match weighs the two ratios: at 0 only the width counts, at 1 only the height. The last case
    // has the ratios 2 and 1, and 2^0.5 * 1^0.5 is the root of 2.
    const Case cases[] = {
        {"as designed", {1280, 720}, {1280, 720}, 0.6f, 1},
        {"larger", {2560, 1440}, {1280, 720}, 0.6f, 2},
        {"by its height", {3000, 1080}, {1920, 1080}, 1, 1},
        {"by its width", {1280, 2000}, {1280, 720}, 0, 1},
        {"in between", {2560, 720}, {1280, 720}, 0.5f, std::sqrt(2.0f)},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Device::Now().screen = c.window;
        canvas.reference = c.reference;
        canvas.match = c.match;
        EXPECT_FLOAT_EQ(canvas.Scale(), c.scale);
        EXPECT_FLOAT_EQ(screen.Width(), c.window.x / c.scale);
        EXPECT_FLOAT_EQ(screen.Height(), c.window.y / c.scale);
    }
}

}  // namespace
