/*
 * Checks where a layout puts its children, on a panel of 400 by 300 with a layout of its own.
 * AddChild hangs boxes with wished sizes on it, and Covers measures them through PlaceOf from the
 * parent's upper left corner. The tests call UpdateAll after their changes and before they
 * measure.
 */
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Kit.h"

namespace {

// From the parent's upper left corner, y down.
Rect PlaceOf(const Box& box) {
    // Flipping y puts the larger number into the rect's bottom, so Height comes out negative;
    // Covers turns the sign round.
    const Rect on = box.OnParent(), parent = box.Parent()->Local();
    return {
        on.left - parent.left, parent.top - on.bottom, on.right - parent.left, parent.top - on.top};
}

MATCHER_P4(Covers, left, top, width, height, "") {
    const Rect place = PlaceOf(arg);
    *result_listener << "covers " << place.left << ", " << place.top << ", " << place.Width()
                     << " x " << -place.Height();
    return std::abs(place.left - left) < 0.01 && std::abs(place.top - top) < 0.01 &&
           std::abs(place.Width() - width) < 0.01 && std::abs(-place.Height() - height) < 0.01;
}

class LayoutTest : public CanvasTest {
protected:
    Box& panel = screen.Add({.size = {400, 300}});
    Layout& layout = panel.Owner().Add<Layout>();

    Box& AddChild(float2 preferred, float2 least = {0, 0}) {
        Box& child = panel.Add();
        LayoutElement& element = child.Owner().Add<LayoutElement>();
        element.preferred = preferred;
        element.least = least;
        return child;
    }
};

TEST_F(LayoutTest, AColumnStacksWithPaddingAndSpacing) {
    layout.padding = {.left = 10, .right = 20, .top = 5, .bottom = 5};
    layout.spacing = {0, 8};
    const Box &a = AddChild({100, 30}), &b = AddChild({50, 40});
    Box& line = AddChild({400, 3});
    line.Get<LayoutElement>()->leftOut = true;
    line.Fill();
    Canvas::UpdateAll();
    // Padding gives the start at 10, 5, and b begins at 5 + 30 + 8 = 43. The line is left out, so
    // it takes no room and no gap.
    EXPECT_THAT(a, Covers(10, 5, 100, 30));
    EXPECT_THAT(b, Covers(10, 43, 50, 40));
    EXPECT_THAT(line, Covers(0, 0, 400, 300));

    layout.align = {0.5f, 0};
    layout.stretchesWidth = true;
    Canvas::UpdateAll();
    // The width is 400 - 10 - 20 = 370, the upper edge 300 - 5 - 40 = 255.
    EXPECT_THAT(b, Covers(10, 255, 370, 40)) << "at the bottom, as wide as the panel";
}

TEST_F(LayoutTest, SizesShrinkEvenlyWhenRoomIsShort) {
    panel.SetSize({1232, 40});
    layout.kind = Layout::Kind::Row;
    layout.spacing = {4, 0};
    layout.stretchesHeight = true;
    std::vector<Box*> tabs;
    for (int i = 0; i < 9; ++i)
        tabs.push_back(&AddChild({200, 40}));
    Canvas::UpdateAll();
    // Eight gaps of 4 leave 1200 of 1232, so each of the nine gets 133.33 and the last begins at 8
    // * 137.33 = 1098.67.
    EXPECT_THAT(*tabs[0], Covers(0, 0, 133.33, 40));
    EXPECT_THAT(*tabs[8], Covers(1098.67, 0, 133.33, 40));

    tabs[0]->Get<LayoutElement>()->least = float2(200, 0);
    Canvas::UpdateAll();
    // Least widths now add up to 200, preferred ones to 1800. The room of 1200 lies 1000 / 1600 =
    // 0.625 of the way between, so the others get 125 and the last begins at 204 + 7 * 129 = 1107.
    EXPECT_THAT(*tabs[0], Covers(0, 0, 200, 40));
    EXPECT_THAT(*tabs[8], Covers(1107, 0, 125, 40));
}

TEST_F(LayoutTest, WhatIsLeftGoesToWhoStretches) {
    layout.kind = Layout::Kind::Row;
    const Box &a = AddChild({100, 30}), &b = AddChild({100, 30});
    b.Get<LayoutElement>()->flexible = float2(1, 0);
    Canvas::UpdateAll();
    EXPECT_THAT(a, Covers(0, 0, 100, 30));
    EXPECT_THAT(b, Covers(100, 0, 300, 30));
}

TEST_F(LayoutTest, AGridFillsItsRows) {
    layout.kind = Layout::Kind::Grid;
    layout.cell = {90, 50};
    layout.spacing = {10, 10};
    std::vector<Box*> cells;
    for (int i = 0; i < 6; ++i)
        cells.push_back(&panel.Add());
    panel.Owner().Add<FitContent>();
    Canvas::UpdateAll();
    // Four cells need 4 * 90 + 3 * 10 = 390 of the 400, and a fifth would not fit. Two rows are 2
    // * 50 + 10 = 110 high.
    EXPECT_THAT(*cells[3], Covers(300, 0, 90, 50));
    EXPECT_THAT(*cells[4], Covers(0, 60, 90, 50));
    EXPECT_EQ(panel.Height(), 110);

    layout.columns = 2;
    Canvas::UpdateAll();
    EXPECT_THAT(*cells[5], Covers(100, 120, 90, 50));
    EXPECT_EQ(panel.Height(), 170);
}

// A list of paragraphs: each is as high as its words need at the width that the layout gives it.
TEST_F(LayoutTest, TextsGrowDownwardsAndTheContentWithThem) {
    layout.stretchesWidth = true;
    panel.Owner().Add<FitContent>();
    Text& longer = AddText(panel,
        "A bus company needs buses, drivers and a long breath. Buses come first, "
        "drivers second, and the long breath comes with the first bill for tyres.");
    Text& shorter = AddText(panel, "Short");
    Canvas::UpdateAll();
    const float line = shorter.Get<Box>()->Height(), lines = longer.Get<Box>()->Height();
    EXPECT_GT(line, 10);
    EXPECT_GT(lines, 1.9f * line);
    EXPECT_NEAR(panel.Height(), line + lines, 0.01f);

    // The height of 0 does not last, since FitContent sets it anew from the texts.
    panel.SetSize({200, 0});
    Canvas::UpdateAll();
    EXPECT_GT(longer.Get<Box>()->Height(), lines);

    longer.Set("Shorter now");
    Canvas::UpdateAll();
    EXPECT_NEAR(panel.Height(), 2 * line, 0.01f);
}

}  // namespace
