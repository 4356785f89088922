/*
 * Steps the world by hand and checks how buttons and masked bars move. The fixture puts a white
 * box with a ButtonScale on the screen, and the tests read the scale and the colour back from it.
 */
#include "app/motion/ButtonScale.h"
#include "app/motion/UIFillMask.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasTest.h"

namespace {

class ButtonMotionTest : public CanvasTest {
protected:
    float Scale() const { return box.Owner().LocalScale().x; }

    Box& box = screen.Add({.color = Colour{1, 1, 1, 1}});
    ButtonScale& motion = box.Owner().Add<ButtonScale>();
};

TEST_F(ButtonMotionTest, GivesWayAndComesBackWhileTheGameIsPaused) {
    Clock::SetScale(0);
    // OnStart runs in this step. Before it, Press would do nothing, as the normal scale is not
    // known yet.
    World::Step();
    motion.Press();
    // 8 * 0.02 = 0.16 seconds outlast the 0.1 of the animation.
    for (int i = 0; i < 8; ++i)
        World::Step(0.02f);
    EXPECT_FLOAT_EQ(Scale(), 0.95f);
    EXPECT_FLOAT_EQ(box.Get<Image>()->Color().a, 0.9f);
    motion.Release();
    for (int i = 0; i < 8; ++i)
        World::Step(0.02f);
    EXPECT_FLOAT_EQ(Scale(), 1);
    EXPECT_FLOAT_EQ(box.Get<Image>()->Color().a, 1);
}

TEST_F(ButtonMotionTest, AButtonHiddenBeforeItsFirstFrameIsThereLater) {
    // OnDisable comes before OnStart here, and must not write the scale of zero that normalScale
    // begins with.
    box.Owner().SetActive(false);
    World::Step();
    box.Owner().SetActive(true);
    World::Step();
    EXPECT_FLOAT_EQ(Scale(), 1);
    box.Owner().SetActive(false);
    EXPECT_FLOAT_EQ(Scale(), 1);
}

TEST_F(ButtonMotionTest, AMaskedBarSlidesByWhatIsMissing) {
    Box& bar = screen.Add({.size = {400, 20}}).Add({.color = Colour{1, 1, 1, 1}});
    bar.Owner().Add<UIFillMask>();
    struct Case {
        float fill, shift;
    };
    // At a fill of 0.25, three quarters of 400 are hidden: a shift of -300.
    for (const Case& c : {Case{0.25f, -300}, Case{0, -400}, Case{1, 0}}) {
        SCOPED_TRACE(c.fill);
        bar.Get<Image>()->SetFill(c.fill);
        World::Step();
        EXPECT_FLOAT_EQ(bar.OffsetMin().x, c.shift);
        EXPECT_FLOAT_EQ(bar.Width(), 400);
    }
}

}  // namespace
