/*
 * Puts the fitting components into windows of chosen size and safe area and compares scales and
 * places with worked-out numbers. Window changes the device and then steps the world, as the
 * components only act in their own frame calls.
 */
#include "app/fit/SafeAreaFit.h"
#include "app/fit/TalvikScreenFit.h"
#include "app/fit/UIFitHeight.h"
#include "engine/canvas/CanvasTest.h"

namespace {

class ScreenFitTest : public CanvasTest {
protected:
    void Window(int2 size, float4 safe) {
        Device::Now().screen = size;
        Device::Now().safeArea = safe;
        World::Step();
    }

    Object& fitter = World::ActiveScene().Add("Fitter");
    TalvikScreenFit& fit = fitter.Add<TalvikScreenFit>();
};

TEST_F(ScreenFitTest, NarrowWindowsFitTheirWidth) {
    Window({1024, 768}, {0, 0, 1024, 768});
    EXPECT_EQ(canvas.match, 0.0f);
    // 1024 by 768 was narrow and set the match to 0. A wide window must bring back the 0.6 that
    // the canvas began with.
    Window({2400, 1080}, {0, 0, 2400, 1080});
    EXPECT_EQ(canvas.match, 0.6f);
}

TEST_F(ScreenFitTest, WhatLiesAtAnEdgeMovesOutOfTheCutOutsAndComesBack) {
    Box& whole = screen.Add();
    whole.Fill();
    Box& below = whole.Add({.anchor = {0.5f, 0}, .pos = {0, 10}, .size = {200, 40}});
    Box& above = whole.Add({.anchor = {0.5f, 1}, .pos = {0, -10}, .size = {200, 40}});
    Box& column = whole.Add({.anchor = {0, 0}, .anchorTo = float2(0, 1), .size = {100, 0}});

    for (int i = 0; i < 3; ++i) {
        // The sides count only where the display is rounded at both of them.
        Window({1280, 720}, {80, 40, 1200, 650});
        fit.OnLate(1);
        EXPECT_EQ(whole.OffsetMin(), float2(0, 0));
        EXPECT_EQ(below.Pos(), float2(0, 50));
        EXPECT_EQ(above.Pos(), float2(0, -40));
        EXPECT_EQ(column.Height(), 720 - 40 - 30);
    }
    Window({1280, 720}, {0, 0, 1280, 720});
    EXPECT_EQ(below.Pos(), float2(0, 10));
    EXPECT_EQ(above.Pos(), float2(0, -10));
    EXPECT_EQ(column.Height(), 720);
}

// The area is 576 high and belongs to the SafeAreaFit, so the box beside it keeps its 5.
TEST_F(ScreenFitTest, AScreenThatKeepsClearByItselfIsLeftAlone) {
    Box& safe = screen.Add();
    safe.Owner().Add<SafeAreaFit>();
    Box& outside = screen.Add({.anchor = {0, 0}, .pos = {0, 5}});
    Window({1280, 720}, {0, 72, 1280, 576});
    EXPECT_EQ(outside.Pos(), float2(0, 5));
    EXPECT_FLOAT_EQ(safe.Height(), 576);
}

TEST_F(ScreenFitTest, TallPanelsShrink) {
    struct Case {
        float height, scale;
    };
    // The room is 600 - 124 = 476: enough for 300, 476 / 700 = 0.68 for the second, and 0.476 for
    // the third, which is raised to 0.6.
    for (const Case& c : {Case{300, 1}, Case{700, 0.68f}, Case{1000, 0.6f}}) {
        SCOPED_TRACE(c.height);
        Box& panel = screen.Add({.size = {500, 600}}).Add({.size = {100, c.height}});
        panel.Owner().Add<UIFitHeight>();
        EXPECT_FLOAT_EQ(panel.Owner().LocalScale().x, c.scale);
    }
}

}  // namespace
