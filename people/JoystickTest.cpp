#include "people/Joystick.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Kit.h"
#include "engine/device/Device.h"
#include "engine/objects/TestScene.h"

namespace {

using JoystickTest = TestScene;

TEST_F(JoystickTest, KeepsTheFingerThatBeganNearIt) {
    Device::Now().screen = {1000, 500};
    Box& screen = *Canvas::Make("Screen").Get<Box>();
    Box& ground = screen.Add({.name = "Stick",
        .anchor = {0, 0},
        .pivot = float2(0.5f),
        .pos = {150, 150},
        .size = float2(200)});
    auto& stick = ground.Owner().Add<Joystick>();
    stick.area = {0.4f, 0.6f};
    AddButton(
        screen, "", {.name = "Horn", .anchor = {0, 0}, .pos = {40, 40}, .size = {40, 40}}, {});
    World::Step();

    const auto pixels = [&](float2 fromMiddle) {
        return ground.GetCanvas()->ToScreen(float2(150) + fromMiddle);
    };
    using enum Touch::State;
    struct Case {
        const char* what;
        Touch finger;
        bool takes;
        float2 pushed;
    };
    const Case cases[] = {
        {"too far to the right", {1, Began, {700, 100}}, false, {0, 0}},
        {"too far up", {1, Began, {100, 400}}, false, {0, 0}},
        {"on a button", {1, Began, pixels({-110, -110})}, false, {0, 0}},
        {"half a push ahead", {2, Began, pixels({0, 42})}, true, {0, 0.5f}},
        {"a second finger turns the view", {3, Began, pixels({60, 0})}, false, {0, 0.5f}},
        {"it may leave the stick", {2, Moved, pixels({900, 0})}, true, {1, 0}},
        {"and is lifted", {2, Ended, pixels({900, 0})}, true, {0, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(stick.Take(c.finger), c.takes);
        EXPECT_NEAR(stick.Axis("Horizontal"), c.pushed.x, 0.01f);
        EXPECT_NEAR(stick.Axis("Vertical"), c.pushed.y, 0.01f);
    }
    // A call stops the world, and with it whoever walks by the stick.
    Input::PressTouch(4, Began, pixels({0, 42}));
    World::Step();
    stick.TakeAny();
    EXPECT_TRUE(stick.Held());
    Input::PressTouch(4, Ended, pixels({0, 42}));
    World::Step(0);
    World::Step(0);
    EXPECT_FALSE(stick.Held()) << "nobody has told it of the end";
    EXPECT_EQ(stick.Pushed(), float2(0));
    Device::Now() = {};
}

}  // namespace
