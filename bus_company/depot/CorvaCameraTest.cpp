/*
 * Plays the part of somebody at the screen, by mouse, fingers and direct calls, and checks where
 * the depot camera ends up. The fixture makes one camera whose first step cuts to a known home. A
 * test then changes something, lets time pass until the glide has settled, and works focus,
 * distance and yaw back from the pose of the object instead of asking CorvaCamera. Input and
 * screen outlive the world, so TearDown resets them as well.
 */
#include "bus_company/depot/CorvaCamera.h"

#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/BoxCollider.h"

namespace {

constexpr CorvaCamera::Pose Home{{-50, 0, 10}, 170, 60};

class DepotCamera : public TestCompany {
protected:
    DepotCamera() {
        // At this width the factor for the screen in Pan is 1, and {640, 360} is the middle of the
        // picture.
        Device::Now().screen = {1280, 720};
        Object& eye = World::ActiveScene().Add("Eye");
        eye.tag = "MainCamera";
        eye.Add<Camera>();
        camera = &eye.Add<CorvaCamera>();
        // Has to be set before the step below, in which OnStart cuts to it.
        camera->home = Home;
        World::Step();
    }
    void TearDown() override {
        World::Clear();
        Input::Clear();
        Device::Now() = {};
    }

    static void Pass(float seconds) {
        // The small remainder absorbs rounding, which could otherwise add a step.
        for (; seconds > 0.001f; seconds -= 0.05f)
            World::Step(0.05f);
    }

    // The point on the ground that it circles, and how far away that is.
    float3 LooksAt() const {
        const Object& eye = camera->Owner();
        const float3 from = eye.Position() - float3(0, 1.5f, 0);
        // Goes along the view until the height is used up: from 30 m up with a slope of -0.5 that
        // is 60 m ahead. It needs a camera that looks downward.
        return from - eye.Forward() * (from.y / eye.Forward().y);
    }
    float Distance() const {
        return glm::distance(camera->Owner().Position() - float3(0, 1.5f, 0), LooksAt());
    }
    float Yaw() const { return EulerOf(camera->Owner().Rotation()).y; }

    void ExpectHome() const {
        EXPECT_LT(glm::distance(LooksAt(), Home.focus), 0.1f);
        EXPECT_NEAR(Distance(), Home.dist, 0.1f);
        EXPECT_NEAR(Yaw(), Home.yaw, 0.1f);
    }

    CorvaCamera* camera;
};

TEST_F(DepotCamera, ShowsWorkshopAndWashOnceTheyHaveBeenBuilt) {
    const auto round = [this] {
        std::string views;
        // Runs until view 0 comes round again, so that one is named last.
        do {
            camera->NextView();
            views += std::string(CorvaCamera::ViewNames[camera->view]) + ", ";
        } while (camera->view != 0);
        return views;
    };
    EXPECT_EQ(round(), "Gate & road, Bus rows, Follow bus, Platform, Ticket office, Pool, ");
    sim.S.garageLevel = 3;
    EXPECT_EQ(round(),
        "Gate & road, Bus rows, Follow bus, Platform, Ticket office, Workshop, Bus wash, Pool, ");
}

TEST_F(DepotCamera, TurnsTheShortWayWhileTimeStandsStill) {
    Clock::SetScale(0);
    camera->GoSite({.focus = {1000, 0, 0}, .yaw = -170});
    EXPECT_NEAR(Yaw(), 190, 0.1f);
    camera->NextView();  // the other side: 10 degrees
    float last = Yaw();
    for (int i = 0; i < 60; ++i) {
        World::Step(0.05f);
        // With 180 degrees to go, a step of 0.05 s turns by 18 %, about 33 degrees. So 45 leaves
        // room for the glide, but not for a leap where the angle wraps.
        EXPECT_LT(std::abs(AngleBetween(last, Yaw())), 45);
        last = Yaw();
    }
    EXPECT_NEAR(Yaw(), 10, 0.1f);
    camera->GoHome();
    ExpectHome();
    // TearDown does not set the scale back.
    Clock::SetScale(1);
}

TEST_F(DepotCamera, IsMovedByTheMouse) {
    Input::MoveMouse({600, 300});
    World::Step();
    Input::PressButton(0, true);
    World::Step();
    const float3 grabbed = LooksAt();
    Input::MoveMouse({600, 200});  // the ground comes nearer, so it looks farther north or south
    World::Step();
    Input::PressButton(0, false);
    Pass(2);
    const float3 moved = LooksAt() - grabbed;
    // At 60 m a pixel is worth 60 * 0.0022 * 1.6 m, so 100 pixels move the focus about 21 m ahead.
    EXPECT_GT(glm::dot(moved, Euler(0, Home.yaw) * float3(0, 0, 1)), 10);

    Input::TurnWheel(100);
    Pass(2);
    EXPECT_NEAR(Distance(), camera->minDist, 0.1f);
    // The factor is 11 here, and 11 times 12 m is cut to 120.
    Input::TurnWheel(-100);
    Pass(3);
    EXPECT_NEAR(Distance(), camera->maxDist, 0.1f);

    Input::PressButton(1, true);
    World::Step();
    Input::MoveMouse({700, 200});
    World::Step();
    Input::PressButton(1, false);
    Pass(2);
    EXPECT_NEAR(Yaw(), Home.yaw + 15, 0.1f);
}

TEST_F(DepotCamera, PinchesWithoutAJump) {
    using enum Touch::State;
    Input::PressTouch(1, Began, {600, 300});
    World::Step();
    Input::PressTouch(2, Began, {700, 300});
    Pass(1);
    EXPECT_NEAR(Distance(), Home.dist, 0.1f) << "the second finger only measures";
    // From 100 pixels apart to 200, so 60 m become 30.
    Input::PressTouch(2, Moved, {800, 300});
    Pass(2);
    EXPECT_NEAR(Distance(), Home.dist / 2, 0.1f);

    Input::PressTouch(2, Ended, {800, 300});
    const float3 before = LooksAt();
    // This finger has not begun anew since the pinch, which ended its drag.
    Input::PressTouch(1, Moved, {200, 300});
    Pass(1);
    EXPECT_LT(glm::distance(LooksAt(), before), 0.1f) << "the finger that is left pans nothing";
}

TEST_F(DepotCamera, FollowsDrivingBusesUntilThePlayerDragsOrChoosesOne) {
    BusState &first = AddBus(), &second = AddBus();
    first.slot = 70, second.slot = 71;
    first.status = second.status = BusStatus::OnTrip;
    World::ActiveScene().Add("Depot").Add<CorvaGarage3D>();
    World::Step();
    camera->SetView(CorvaCamera::FollowView);
    Pass(1.1f);
    const auto near = [&](const BusState& bus) {
        const Object* model = CorvaGarage3D::BusTransform(bus.uid);
        return model && glm::distance(LooksAt(), model->Position()) < 6;
    };
    EXPECT_FALSE(CorvaGarage3D::PickMovingBus());

    first.status = BusStatus::Parked;
    second.status = BusStatus::Parked;
    sim.OnBusRemoved(first);
    sim.OnBusRemoved(second);
    sim.OnBusAdded(first);  // drives in from the road, far away at first
    second.status = BusStatus::Parked;
    // Gives the bus up to 100 seconds to set off.
    for (int i = 0; i < 2000 && !CorvaGarage3D::PickMovingBus(); ++i)
        World::Step(0.05f);
    Pass(3);
    EXPECT_TRUE(near(first));

    camera->Focus({0, 0, 0});
    // Longer than the one second between two checks, so a camera that still looked for buses would
    // have left by now.
    Pass(3);
    EXPECT_LT(glm::length(LooksAt()), 0.5f) << "stays where it was sent";
}

TEST_F(DepotCamera, TellsWhichBusWasTapped) {
    Object& bus = World::ActiveScene().Add("Bus_17");
    bus.SetPosition(Home.focus);
    Object& body = bus.Add("Body");
    // The collider is on a child, so the uid has to be found by climbing. The box reaches 2 m up,
    // and the view passes 1.5 m above the focus, so a click in the middle hits it.
    body.Add<BoxCollider>().size = {3, 4, 12};
    World::Step();
    int tapped = 0;
    const Subscription taps = camera->OnBusTapped.Listen([&](int uid) { tapped = uid; });
    const auto click = [](float2 from, float2 to) {
        Input::MoveMouse(from);
        Input::PressButton(0, true);
        World::Step();
        Input::MoveMouse(to);
        Input::PressButton(0, false);
        Pass(0.2f);
    };
    // 40 pixels are more than the 8 that a click may stray.
    click({640, 360}, {680, 360});
    EXPECT_EQ(tapped, 0) << "a drag is no tap";
    // The drag has moved the focus, and coming back from a site cuts straight to home, with the
    // bus in the middle again.
    camera->GoSite({});
    camera->GoHome();
    click({640, 360}, {641, 360});
    EXPECT_EQ(tapped, 17);
}

}  // namespace
