#include "engine/base/Preferences.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Probe.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/Figures.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/controls/DriveControls.h"
#include "vehicles/driving/controls/GameInput.h"
#include "vehicles/driving/controls/Setir.h"

namespace {

class ControlsTest : public CanvasTest {
protected:
    Vehicle& bus = PlaceVehicle(World::ActiveScene(), FiguresOf("Coach"));
    VehicleInput& hands = bus.Owner().Add<VehicleInput>();
    DriveCamera& eye = World::ActiveScene().Add("Eye").Add<DriveCamera>();
    DriveControls* controls = nullptr;

    void Show(std::string_view controller = "Steer") {
        Preferences::SetText("Controller", controller);
        controls = &DriveControls::Add(screen, bus, eye);
        World::Step();
    }
    void TearDown() override {
        GameInput::Release();
        Setir::wheelAngle = 0;
        CanvasTest::TearDown();
    }
    static float2 At(std::string_view name, float2 from = float2(0)) {
        return Probe(name).Place().Centre() + from;
    }
    static void Finger(Touch::State state, float2 place) {
        Input::PressTouch(0, state, place);
        World::Step(0.02f);
    }
};

TEST_F(ControlsTest, TheWheelTurnsWithTheFingerUpToItsLock) {
    Show();
    // Wherever the window has put it by now.
    Device::Now().screen = {1600, 900};
    Device::OnResized(Device::Now().screen);
    World::Step();
    const float2 centre = At("SteeringWheels");
    const auto around = [&](float degrees) {
        const float turn = glm::radians(degrees);
        return centre + 80.0f * float2(std::sin(turn), std::cos(turn));
    };
    Finger(Touch::State::Began, around(0));
    for (float turn = 0; turn <= 135; turn += 15)
        Finger(Touch::State::Moved, around(turn));
    EXPECT_NEAR(Setir::GetInput(), 0.25f, 0.002f);
    for (float turn = 135; turn <= 700; turn += 15)
        Finger(Touch::State::Moved, around(turn));
    EXPECT_EQ(Setir::GetInput(), 1);
    for (float turn = 700; turn >= 610; turn -= 15)
        Finger(Touch::State::Moved, around(turn));
    EXPECT_LT(Setir::GetInput(), 0.9f) << "turns back at once";

    Finger(Touch::State::Ended, around(0));
    for (int i = 0; i < 14; ++i)
        World::Step(0.02f);
    EXPECT_EQ(Setir::wheelAngle, 0);

    Finger(Touch::State::Began, centre + float2(0, 3));
    Finger(Touch::State::Moved, centre + float2(3, 0));
    EXPECT_EQ(Setir::wheelAngle, 0) << "so near the centre a finger has no direction";
}

TEST_F(ControlsTest, AHalfTurnOfTheMouseReachesTheLock) {
    Show();
    const float2 centre = At("SteeringWheels");
    const auto around = [&](float degrees) {
        const float turn = glm::radians(degrees);
        Input::MoveMouse(centre + 80.0f * float2(std::sin(turn), std::cos(turn)));
        World::Step(0.02f);
    };
    around(0);
    Input::PressButton(0, true);
    for (float turn = 0; turn <= 182; turn += 13)
        around(turn);
    EXPECT_EQ(Setir::GetInput(), 1);
    Input::PressButton(0, false);
    World::Step(0.02f);
    EXPECT_FALSE(Setir::heldByPlayer);
}

TEST_F(ControlsTest, EachGearSaysWhereTheAcceleratorDrives) {
    Show();
    struct Case {
        const char* gear;
        float accelerates, holds;
        bool neutral;
    };
    for (const Case& c : {Case{"GearR", -1, 0, false}, Case{"GearN", 1, 0, true},
             Case{"GearP", 1, 1, true}, Case{"GearD", 1, 0, false}}) {
        SCOPED_TRACE(c.gear);
        const float2 pedal = At("Accelerator", {0, 60});
        Finger(Touch::State::Began, pedal);
        Probe(c.gear).Press();
        EXPECT_EQ(GameInput::accelAmount, 0) << "only once it is pressed anew";
        Finger(Touch::State::Ended, pedal);
        World::Step();

        Finger(Touch::State::Began, pedal);
        EXPECT_EQ(GameInput::accelAmount, c.accelerates);
        EXPECT_EQ(GameInput::handbrakeAmount, c.holds);
        EXPECT_EQ(bus.neutral, c.neutral);
        Finger(Touch::State::Ended, pedal);
        EXPECT_EQ(GameInput::accelAmount, 0);
        World::Step();
    }
}

TEST_F(ControlsTest, TheMouseLeavesTheAcceleratorPressedUntilSomebodyBrakes) {
    Show();
    Probe("Accelerator").Press();
    EXPECT_GT(GameInput::accelAmount, 0.4f);
    World::Step();
    EXPECT_GT(GameInput::accelAmount, 0.4f);
    Input::PressKey(Key::Space, true);
    World::Step();
    EXPECT_EQ(GameInput::accelAmount, 0);
}

TEST_F(ControlsTest, WheelAndLeverGoAlongWithKeys) {
    Show();
    const auto drive = [&](Key key, float seconds) {
        Input::PressKey(key, true);
        for (; seconds > 0; seconds -= 0.02f)
            World::Step(0.02f);
    };
    const auto gear = [&] { return controls->transmission->transmissionMode; };
    drive(Key::S, 1);
    EXPECT_EQ(gear(), TransmissionManager::R);
    Input::PressKey(Key::S, false);
    drive(Key::W, 3);
    EXPECT_EQ(gear(), TransmissionManager::D);
    drive(Key::D, 1);
    EXPECT_EQ(Setir::wheelAngle, Setir::maxAngle);
    Input::PressKey(Key::D, false);
    World::Step(1);
    for (int i = 0; i < 60; ++i)
        World::Step(0.02f);
    EXPECT_EQ(Setir::wheelAngle, 0);
    EXPECT_EQ(hands.Steer, 0);
}

TEST_F(ControlsTest, KeysComeBeforeTheScreen) {
    struct Case {
        const char *what, *controller;
        float arrows, wheel;
        Key key;
        float steer;
        bool touched;
    };
    const Case cases[] = {
        {"the wheel steers", "Steer", 1, 270, Key::Unknown, 0.5f, false},
        {"the arrows steer", "Arrow", -1, 270, Key::Unknown, -1, true},
        {"a computer cannot be tilted", "Tilt", 1, 270, Key::Unknown, 0.5f, false},
        {"a key wins", "Steer", 0, 270, Key::A, -1, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Preferences::SetText("Controller", c.controller);
        GameInput::steerAmount = c.arrows;
        Setir::wheelAngle = c.wheel;
        Input::PressKey(c.key, true);
        for (int i = 0; i < 30; ++i)
            World::Step(0.02f);
        const VehicleInput::Raw raw = VehicleInput::ReadRawInput();
        EXPECT_FLOAT_EQ(raw.steer, c.steer);
        EXPECT_EQ(raw.steerTouched, c.touched);
        EXPECT_FLOAT_EQ(hands.Steer, c.steer);
        Input::PressKey(c.key, false);
        World::Step();
    }
    GameInput::brakeAmount = 0.4f;
    GameInput::accelAmount = 3;  // nobody has clamped it
    for (int i = 0; i < 30; ++i)
        World::Step(0.02f);
    EXPECT_FLOAT_EQ(bus.brake, 0.4f);
    EXPECT_EQ(bus.throttle, 1);
}

}  // namespace
