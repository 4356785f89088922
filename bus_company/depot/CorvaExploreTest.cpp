#include "bus_company/depot/CorvaExplore.h"

#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/yard/Ways.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Probe.h"
#include "engine/device/Device.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "places/ground/SolidGround.h"

namespace {

class Explore : public TestScene {
protected:
    Explore() {
        Device::Now().screen = {1920, 1080};
        Object& environment = World::ActiveScene().Add("CV_Environment");
        environment.Add<SolidGround>().SetEnabled(false);
        AddBox(environment.Add("CV_Yard"), {0, -0.5f, 0}, {100, 1, 60});
        AddBox(environment, {0, 1, 20}, {100, 2, 1});  // a wall, north of the middle

        Object& eye = World::ActiveScene().Add("Eye");
        eye.tag = "MainCamera";
        camera = &eye.Add<Camera>();
        orbit = &eye.Add<CorvaCamera>();
        orbit->home = {{0, 0, 0}, 0, 30};
        interface = &Canvas::Make("Interface");
        World::Step();
    }
    void TearDown() override {
        World::Clear();
        CorvaExplore::OpenBus = nullptr;
        CorvaExplore::PanelOpen = [] { return false; };
        Input::Clear();
        Device::Now() = {};
    }

    static void AddBox(Object& parent, float3 place, float3 size) {
        Object& box = parent.Add("Box");
        box.SetPosition(place);
        box.SetLocalScale(size);
        box.Add<MeshRenderer>(UnitBox(), Material::Make("solid"));
    }
    static void Pass(float seconds) {
        for (; seconds > 0.001f; seconds -= 0.05f)
            World::Step(0.05f);
    }
    static void Hold(Key key, float seconds) {
        Input::PressKey(key, true);
        Pass(seconds);
        Input::PressKey(key, false);
        World::Step(0);
    }
    static void Click(float2 place) {
        Input::MoveMouse(place);
        Input::PressButton(0, true);
        World::Step();
        Input::PressButton(0, false);
        Pass(0.1f);
    }
    static void Enter() {
        CorvaExplore::Enter();
        Pass(1.2f);
    }
    float3 Eyes() const { return camera->Owner().Position(); }

    Camera* camera;
    CorvaCamera* orbit;
    Canvas* interface;
};

TEST_F(Explore, OneGlidesDownWalksAndComesBack) {
    Clock::SetScale(0);  // whatever the company's clock does
    Enter();
    EXPECT_NEAR(Eyes().y, WalkingEyes::Height, 0.05f);
    EXPECT_FALSE(interface->Enabled());
    const float3 start = Eyes();
    Hold(Key::W, 2);
    EXPECT_NEAR(Eyes().z - start.z, 3.4f, 0.2f);
    Input::PressKey(Key::Shift, true);
    Hold(Key::W, 20);
    EXPECT_NEAR(Eyes().z, 19.2f, 0.2f) << "the wall stops him";
    Input::PressKey(Key::Shift, false);
    Hold(Key::E, 1);
    EXPECT_NEAR(EulerOf(camera->Owner().Rotation()).y, 90, 5);

    ASSERT_TRUE(Probe("Btn_ExitBorder").Press());
    EXPECT_TRUE(interface->Enabled());
    Pass(1.5f);
    EXPECT_TRUE(orbit->Enabled());
    EXPECT_GT(Eyes().y, 8);
    EXPECT_FALSE(Probe("Btn_ExitBorder").Found());
    Clock::SetScale(1);
}

TEST_F(Explore, NoTreeStandsRightBeforeTheFirstView) {
    Enter();
    const float3 before = Eyes();
    ASSERT_TRUE(Probe("Btn_ExitBorder").Press());
    Pass(1.5f);
    Object& tree = FindObject("CV_Environment")->Add("Tree");
    tree.Add<DetailLevels>();
    tree.SetPosition({before.x, 0, before.z + 5});
    Enter();
    EXPECT_GT(std::abs(Eyes().x - before.x), 1);
}

TEST_F(Explore, TheFirstViewIsOfABusThatNoWallHides) {
    const auto addBus = [](const char* name, float3 place) {
        Object& bus = World::ActiveScene().Add(name);
        bus.SetPosition(place);
        bus.Add<BoxCollider>().size = {2.5f, 6, 12};
        bus.Add<BusLettering>();
    };
    addBus("Bus_1", {0, 0, 28});  // the nearest, but behind the wall
    addBus("Bus_2", {45, 0, -12});
    orbit->SetPose(orbit->PoseAbove({0, 0, -12}, 0, 30).focus, 30, 0);
    Enter();
    const float3 way = float3(45, Eyes().y, -12) - Eyes();
    EXPECT_LT(glm::length(way), 18);
    EXPECT_GT(glm::dot(camera->Owner().Forward(), Unit(way)), 0.95f);
}

TEST_F(Explore, OneNeverBeginsWhereBusesDriveOrPark) {
    struct Case {
        const char* what;
        float3 below;
    };
    for (const Case& c : {Case{"the way in", {-30, 0, -25}}, {"the loop road", {-45, 0, -8}},
             {"the second lane", {-49, 0, -16.4f}}, {"an empty place", {0, 0, 4}},
             {"the aisle", {10, 0, 16.4f}}, {"the way out", {34, 0, -20}}}) {
        SCOPED_TRACE(c.what);
        orbit->SetPose(orbit->PoseAbove(c.below, 0, 30).focus, 30, 0);
        Enter();
        ASSERT_TRUE(CorvaExplore::Active);
        EXPECT_FALSE(BusesComeTo(CorvaExplore::PlayerPos));
        ASSERT_TRUE(Probe("Btn_ExitBorder").Press());
        Pass(1.5f);
    }
    EXPECT_TRUE(BusesComeTo({-30, 0, -25}) && BusesComeTo({34, 0, -20}));
    EXPECT_FALSE(BusesComeTo({0, 0, -12})) << "the platform";
}

TEST_F(Explore, OneWalksRoundPeople) {
    Enter();
    Object& person = World::ActiveScene().Add("Passenger");
    person.Add<Animator>().SetEnabled(true);
    const float3 start = Eyes(), at{start.x + 0.05f, 0, start.z + 2};
    person.SetPosition(at);
    float nearest = 99;
    Input::PressKey(Key::W, true);
    for (int i = 0; i < 60; ++i) {
        World::Step(0.05f);
        nearest = std::min(nearest, glm::length(float2(Eyes().x - at.x, Eyes().z - at.z)));
    }
    Input::PressKey(Key::W, false);
    EXPECT_GT(nearest, 0.5f);
    EXPECT_GT(Eyes().z, at.z + 1);
}

TEST_F(Explore, ATappedBusShowsItselfAndTheWalkGoesOn) {
    Object& bus = World::ActiveScene().Add("Bus_17");
    int opened = 0;
    bool open = false;
    CorvaExplore::OpenBus = [&](int uid) { opened = uid, open = true; };
    CorvaExplore::PanelOpen = [&] { return open; };
    Enter();
    bus.SetPosition(Eyes() + float3(0, 0, 12));
    bus.Add<BoxCollider>().size = {12, 4, 2.5f};
    Click({1200, 540});
    EXPECT_EQ(opened, 17);
    EXPECT_TRUE(interface->Enabled());

    const float3 place = Eyes();
    Hold(Key::S, 1);
    EXPECT_EQ(Eyes(), place);
    open = false;
    World::Step();
    EXPECT_FALSE(interface->Enabled());
    Hold(Key::S, 1);
    EXPECT_LT(Eyes().z, place.z - 1);
}

TEST_F(Explore, TheStickWalksButItsButtonsDoNot) {
    Enter();
    const float3 start = Eyes();
    const auto drag = [](float2 from) {
        Input::PressTouch(1, Touch::State::Began, from);
        World::Step();
        Input::PressTouch(1, Touch::State::Moved, {210, 400});
        Pass(1);
        Input::PressTouch(1, Touch::State::Cancelled, {210, 400});
        World::Step();
    };
    drag(Probe("Btn_ExitBorder").Place().Centre());
    EXPECT_LT(glm::distance(Eyes(), start), 0.05f);
    drag({210, 200});
    EXPECT_NEAR(Eyes().z - start.z, 1.7f, 0.2f);
}

TEST_F(Explore, TheInterfaceComesBackWhateverHappens) {
    Enter();
    camera->Owner().Destroy();
    Pass(0.1f);
    EXPECT_TRUE(interface->Enabled());
    EXPECT_FALSE(CorvaExplore::Active);
    CorvaExplore::Enter();
    EXPECT_FALSE(CorvaExplore::Active) << "there is no camera";
}

}  // namespace
