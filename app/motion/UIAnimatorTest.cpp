/*
 * Checks the panel routines at half time and after their end. Run starts a routine, steps the
 * world and keeps the values of the middle, while the tests read the final ones from the panel
 * itself.
 */
#include "app/motion/UIAnimator.h"

#include "app/motion/UIWiggle.h"
#include "engine/canvas/CanvasTest.h"

namespace {

class UIAnimatorTest : public CanvasTest {
protected:
    float Scale() const { return panel.Owner().LocalScale().x; }

    // Half the time, and then more than the rest of it.
    void Run(Routine motion) {
        // The screen runs the routine, because the panel is inactive before PopUp and after
        // PopDown.
        runner.Start(std::move(motion));
        // 4 * 0.025 = 0.1 seconds, half of the 0.2 that the tests ask for. The six steps below
        // bring it to 0.25.
        for (int i = 0; i < 4; ++i)
            World::Step(0.025f);
        halfScale = Scale();
        halfOpacity = group.opacity;
        for (int i = 0; i < 6; ++i)
            World::Step(0.025f);
    }

    Box& panel = screen.Add();
    Group& group = panel.Owner().Add<Group>();
    Component& runner = screen;
    float halfScale = 0, halfOpacity = 0;
};

TEST_F(UIAnimatorTest, PanelsPopUpAndDown) {
    panel.Owner().SetActive(false);
    Run(UIAnimator::PopUp(group, panel, 0.2f));
    // One step is 0.125 of the whole time, so the middle may be a step off.
    EXPECT_NEAR(halfOpacity, 0.5f, 0.13f);
    // Halfway between 0.8 and 1.1.
    EXPECT_NEAR(halfScale, 0.95f, 0.06f);
    EXPECT_TRUE(panel.Owner().Active());
    EXPECT_EQ(group.opacity, 1);
    EXPECT_FLOAT_EQ(Scale(), 1.1f);

    Run(UIAnimator::PopDown(group, panel, 0.2f));
    EXPECT_NEAR(halfScale, 0.95f, 0.06f);
    EXPECT_EQ(group.opacity, 0);
    EXPECT_FALSE(panel.Owner().Active());
}

TEST_F(UIAnimatorTest, OnlyWhatHasBecomeInvisibleIsSwitchedOff) {
    // Just above the limit of invisibility; the next fade ends right on it.
    Run(UIAnimator::FadeCanvas(group, 1, 0.06f, 0.2f, true));
    EXPECT_TRUE(panel.Owner().Active());
    Run(UIAnimator::FadeCanvas(group, 1, 0.05f, 0.2f, true));
    EXPECT_FALSE(panel.Owner().Active());
    Run(UIAnimator::FadeCanvas(group, 0, 1, 0.2f, true));
    EXPECT_TRUE(panel.Owner().Active());
}

TEST_F(UIAnimatorTest, APausedGameMovesNothingButWhatAsksForAttention) {
    UIWiggle& wiggle = screen.Add().Owner().Add<UIWiggle>();
    Clock::SetScale(0);
    Run(UIAnimator::RectMove(panel, {10, 20}, {30, 40}, 0.2f));
    EXPECT_EQ(panel.Pos(), float2(10, 20));
    EXPECT_GT(wiggle.Owner().LocalScale().x, 1);
    // 0.25 + 0.7 = 0.95 seconds of real time: past the 0.7 of wiggling and within the rest, where
    // the scale is exactly the base.
    World::Step(0.7f);
    EXPECT_EQ(wiggle.Owner().LocalScale().x, 1);
}

}  // namespace
