#include "engine/device/Input.h"

#include "engine/base/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"

namespace {

class InputTest : public TestWorld {
protected:
    ~InputTest() override { World::Clear(); }
};

TEST_F(InputTest, AClickWithinOneFrameIsStillSeen) {
    Input::MoveMouse({10, 20});
    Input::PressButton(0, true);
    Input::MoveMouse({300, 20});
    Input::PressButton(0, false);

    World::Step();
    EXPECT_TRUE(Input::ButtonDown(0));
    EXPECT_TRUE(Input::ButtonHeld(0));
    EXPECT_EQ(Input::Mouse(), float2(10, 20)) << "where the press was";

    World::Step();
    EXPECT_TRUE(Input::ButtonUp(0));
    EXPECT_FALSE(Input::ButtonHeld(0));
    EXPECT_EQ(Input::Mouse(), float2(300, 20));
    EXPECT_EQ(Input::MouseMoved(), float2(290, 0));

    World::Step();
    EXPECT_FALSE(Input::ButtonUp(0));
    EXPECT_EQ(Input::MouseMoved(), float2(0));
}

TEST_F(InputTest, AHeldKeyRepeatsOnlyForWriting) {
    Input::PressKey(Key::Backspace, true);
    World::Step();
    EXPECT_TRUE(Input::Down(Key::Backspace));
    EXPECT_TRUE(Input::Typed(Key::Backspace));

    World::Step();
    EXPECT_TRUE(Input::AnyHeld());
    EXPECT_FALSE(Input::Typed(Key::Backspace));

    Input::PressKey(Key::Backspace, true);
    World::Step();
    EXPECT_FALSE(Input::Down(Key::Backspace));
    EXPECT_TRUE(Input::Typed(Key::Backspace));
}

TEST_F(InputTest, ATouchGoesThroughItsStates) {
    using enum Touch::State;
    auto state = [] { return Input::Touches().empty() ? Cancelled : Input::Touches()[0].state; };

    Input::PressTouch(7, Began, {5, 5});
    Input::PressTouch(7, Moved, {8, 5});
    Input::PressTouch(7, Moved, {9, 5});
    World::Step();
    EXPECT_EQ(state(), Began);
    World::Step();
    EXPECT_EQ(state(), Moved);
    EXPECT_EQ(Input::Touches()[0].moved, float2(4, 0));
    World::Step();
    EXPECT_EQ(state(), Still);

    Input::PressTouch(7, Ended, {9, 5});
    World::Step();
    EXPECT_EQ(state(), Ended);
    World::Step();
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(InputTest, TheMouseIsAFingerWhereThereIsNone) {
    Device::Now().screen = {1000, 600};
    Input::MoveMouse({400, 300});
    Input::PressButton(0, true);
    World::Step();
    ASSERT_EQ(Input::Fingers().size(), 1u);
    EXPECT_TRUE(Input::Touches().empty());

    Input::PressKey(Key::Control, true);
    World::Step();
    Input::MoveMouse({390, 300});
    World::Step();
    ASSERT_EQ(Input::Fingers().size(), 2u);
    EXPECT_EQ(Input::Fingers()[1].place, float2(610, 300));
    EXPECT_EQ(Input::Fingers()[1].moved, float2(10, 0)) << "they part";

    Input::PressTouch(3, Touch::State::Began, {1, 1});
    World::Step();
    ASSERT_EQ(Input::Fingers().size(), 1u);
    EXPECT_EQ(Input::Fingers()[0].id, 3);
}

TEST_F(InputTest, TheWheelSpreadsTwoFingers) {
    Input::MoveMouse({400, 300});
    Input::TurnWheel(1);
    World::Step();
    const auto fingers = Input::Fingers();
    ASSERT_EQ(fingers.size(), 2u);
    const float gap = glm::distance(fingers[0].place, fingers[1].place);
    const float before = glm::distance(
        fingers[0].place - fingers[0].moved, fingers[1].place - fingers[1].moved);
    EXPECT_FLOAT_EQ(gap - before, 100);
}

TEST_F(InputTest, AnAxisSwingsOutAndBack) {
    Input::PressKey(Key::D, true);
    World::Step(0.1f);
    EXPECT_FLOAT_EQ(Input::AxisRaw("Horizontal"), 1);
    EXPECT_FLOAT_EQ(Input::Axis("Horizontal"), 0.3f);
    Input::PressKey(Key::Left, true);
    World::Step(0.1f);
    EXPECT_FLOAT_EQ(Input::AxisRaw("Horizontal"), 0) << "both ways at once";
    EXPECT_FLOAT_EQ(Input::Axis("Horizontal"), 0);
}

}  // namespace
