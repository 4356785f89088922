#include "vehicles/driving/DriveCamera.h"

#include "engine/base/Clock.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/TestScene.h"
#include "places/Layers.h"
#include "vehicles/driving/Ride.h"

namespace {

class DriveCameraTest : public TestScene {
protected:
    using Mode = DriveCamera::Mode;
    Scene& scene = World::ActiveScene();
    Object& bus = scene.Add("Bus");
    DriveCamera* eye = nullptr;

    void SetUp() override {
        for (const float at : {0, 100}) {
            Object& filmer = scene.Add("Cinematic");
            filmer.tag = "Cinematic";
            filmer.SetPosition({10, 3, at});
        }
        eye = &scene.Add("Eye").Add<DriveCamera>();
        eye->vehicle = bus;
    }
    void Drive(float speed, float seconds) {
        for (; seconds > 0; seconds -= 0.02f) {
            bus.SetPosition(bus.Position() + bus.Forward() * speed * 0.02f);
            World::Step(0.02f);
        }
    }
    float3 Seen() {
        return glm::inverse(eye->Owner().Rotation()) * (bus.Position() - eye->Owner().Position());
    }
};

TEST_F(DriveCameraTest, EachViewShowsTheBus) {
    for (const Mode mode : {Mode::Follow, Mode::Orbit, Mode::LookAt, Mode::Cinematic}) {
        SCOPED_TRACE(DriveCamera::ModeNames[size_t(mode)]);
        eye->mode = mode;  // whoever writes it
        Drive(10, 4);
        EXPECT_GT(Seen().z, 5);
        EXPECT_LT(std::abs(Seen().x), 0.5f);
    }
}

TEST_F(DriveCameraTest, ShuntingToAndFroKeepsTheViewFromBehind) {
    const auto along = [&] { return bus.ToLocal(eye->Owner().Position()).z; };
    Drive(10, 2);
    Drive(-2, 4);
    EXPECT_LT(along(), -5);
    Drive(2, 2);
    Drive(-3, 14);
    EXPECT_GT(along(), 5) << "who backs up for long sees where to";
}

TEST_F(DriveCameraTest, ATrainIsSeenFromItsPlatformUntilItLeaves) {
    const auto aside = [&] { return bus.ToLocal(eye->Owner().Position()).x; };
    eye->view.aside = 24;
    eye->view.standing = -24;
    Drive(0, 1);
    EXPECT_GT(aside(), 4);
    Drive(10, 12);
    EXPECT_LT(aside(), -4);
    eye->mode = Mode::Driver;
    Drive(10, 1);
    eye->mode = Mode::Follow;
    Drive(10, 0.1f);
    EXPECT_LT(aside(), -4) << "whoever comes back from the cab";
    Drive(0, 12);
    EXPECT_GT(aside(), 4);
}

TEST_F(DriveCameraTest, NoWallComesBetween) {
    struct Case {
        const char* what;
        float3 centre, size;
        bool roof = false;
    };
    for (const Case& c : {Case{"a wall behind the bus", {0, 5, -8}, {60, 10, 1}},
             Case{"the corner of a house", {10, 5, -10}, {20, 10, 6}},
             Case{"a roof behind it", {0, 5, -10}, {60, 4, 10}, true},
             Case{"the upper floors of a shop that its tail stands under", {0, 8, -10}, {60, 9, 14},
                 true}}) {
        SCOPED_TRACE(c.what);
        Object& wall = scene.Add("Wall");
        wall.SetLayer(Layers::Building);
        wall.SetPosition(bus.Position() + c.centre);
        auto& solid = wall.Add<BoxCollider>();
        solid.size = c.size;
        solid.onlyHides = c.roof;
        eye->mode = Mode::Orbit;
        Drive(0, 0.1f);
        eye->mode = Mode::Follow;
        Drive(0, 4);
        const float3 from = eye->Owner().Position();
        for (const float along : {0.0f, -5.5f}) {
            const float3 part = bus.ToWorld(eye->view.middle + float3(0, 0, along));
            EXPECT_FALSE(
                Physics::Ray(from, Unit(part - from), glm::distance(from, part), {.sight = true}))
                << along;
        }
        EXPECT_GT(glm::length(Seen()), 4) << "and all of the bus is seen";
        wall.Destroy();
    }
}

TEST_F(DriveCameraTest, OneSeesThroughWhoeverWaitsBehind) {
    Object &van = scene.Add("Van"), &other = scene.Add("Other");
    for (Object* each : {&van, &other}) {
        each->SetLayer(Layers::Traffic);
        each->Add<BoxCollider>().size = {2, 5, 5};
        each->Add<MeshRenderer>(UnitBox(), Material::Shared("solid", "Solid"));
    }
    const auto shader = [](Object& car) {
        return car.Get<MeshRenderer>()->Materials()[0]->Shader();
    };
    van.SetPosition({0, 0, -8});
    other.SetPosition({4, 0, -8});  // in the next lane
    Drive(0, 1);
    EXPECT_EQ(shader(van), "glass");
    EXPECT_EQ(shader(other), "solid");
    EXPECT_LT(van.Get<MeshRenderer>()->Overridden("_BaseColor", 0)->w, 0.3f);
    EXPECT_FALSE(van.Get<MeshRenderer>()->CastsShadow()) << "the road ahead stays bright";
    van.SetPosition({0, 0, -60});
    Drive(0, 1);
    EXPECT_EQ(shader(van), "solid");
    EXPECT_TRUE(van.Get<MeshRenderer>()->CastsShadow());

    van.SetPosition({0, 0, -8});
    eye->mode = Mode::Orbit;
    Drive(0, 1);
    EXPECT_GT(glm::length(Seen()), 0.9f * eye->view.distance) << "nobody pushes the eye forward";
    eye->SetEnabled(false);
    EXPECT_EQ(shader(van), "solid") << "the player has got out";
}

TEST_F(DriveCameraTest, ARoofsCornerBeforeTheEyeIsLeftOut) {
    const auto* camera = eye->Get<Camera>();
    Drive(0, 1);
    const float usual = camera->nearest;
    Object& roof = scene.Add("Roof");
    roof.SetLayer(Layers::Building);
    roof.SetPosition(eye->Owner().Position() + float3(3, 1, 2));
    roof.Add<BoxCollider>().size = {4, 0.2f, 4};
    Drive(0, 1);
    EXPECT_GT(camera->nearest, 3);
    EXPECT_LT(camera->nearest, eye->Owner().Position().y) << "the ground stays in the picture";
    roof.Destroy();
    Drive(0, 1);
    EXPECT_EQ(camera->nearest, usual);
}

// However near that is: his own street, five metres on. And at once, since the picture comes back
// before time goes on.
TEST_F(DriveCameraTest, WhoIsTowedLooksAheadAgain) {
    Ride ride(FiguresOf("Truck"));
    auto& eye = ride->GetScene().Add("Eye").Add<DriveCamera>();
    eye.vehicle = ride->Owner();
    ride.Wait(1);
    for (const float turn : {0.0f, 90.0f}) {
        Clock::SetScale(0);
        ride->PutAt(ride.Place() + float3(5, 0.3f, 0), Euler(0, turn));
        for (const float time : {0.0f, 1.0f}) {
            SCOPED_TRACE(time);
            Clock::SetScale(time);
            ride.Wait(0.1f);
            const float3 seenFrom = ride->Owner().ToLocal(eye.Owner().Position());
            EXPECT_LT(std::abs(seenFrom.x), 0.5f);
            EXPECT_LT(seenFrom.z, -10);
            const float3 trailer = ride->Owner().ToLocal(ride.trailer->Owner().Position());
            EXPECT_LT(std::abs(trailer.x), 0.1f);
            EXPECT_LT(trailer.z, -3);
        }
    }
}

TEST_F(DriveCameraTest, ATrailerIsNoWall) {
    Ride ride(FiguresOf("Truck"));
    auto& circling = ride->GetScene().Add("Eye").Add<DriveCamera>();
    circling.vehicle = ride->Owner();
    circling.mode = Mode::Orbit;
    ride.Wait(2);
    EXPECT_GT(glm::distance(circling.Owner().Position(), ride.Place()), 15);
}

TEST_F(DriveCameraTest, AHouseThatHidesTheBusSendsTheFilmerOn) {
    Object& house = scene.Add("House");
    house.SetLayer(Layers::Building);
    house.SetPosition({6, 3, 5});
    house.Add<BoxCollider>().size = {2, 12, 20};
    eye->mode = Mode::Cinematic;
    Drive(0, 0.1f);
    EXPECT_EQ(eye->Owner().Position().z, 100);
    house.SetActive(false);
    Drive(0, 1);
    EXPECT_EQ(eye->Owner().Position().z, 100) << "nobody jumps to and fro";
    Drive(0, 2);
    EXPECT_EQ(eye->Owner().Position().z, 0);
}

TEST_F(DriveCameraTest, NobodyFilmsWhereThereIsNoPlace) {
    Drive(10, 1);
    eye->Owner().SetActive(false);
    for (Object* filmer : FindTagged("Cinematic"))
        filmer->Destroy();
    eye->Owner().SetActive(true);
    eye->mode = Mode::Cinematic;
    const float3 ahead = eye->Owner().Forward();
    Drive(10, 2);
    EXPECT_LT(glm::distance(eye->Owner().Forward(), ahead), 1e-4f) << "the camera stays as it was";
}

TEST_F(DriveCameraTest, AFrameWithoutTimeDoesNotLoseTheBus) {
    Drive(10, 2);
    World::Step(0);
    bus.SetPosition(bus.Position() + float3(0, 0, 1));
    World::Step(0);
    Drive(10, 1);
    EXPECT_NEAR(Seen().z, eye->view.distance, 2);
}

TEST_F(DriveCameraTest, WhileTheWorldStandsStillFingersAndKeysAreMeantForOthers) {
    eye->mode = Mode::Orbit;
    Drive(0, 1);
    const float3 before = eye->Owner().Position();
    Clock::SetScale(0);
    Input::PressKey(Key::C, true);
    Input::PressTouch(0, Touch::State::Began, {400, 300});
    World::Step(0.02f);
    Input::PressTouch(0, Touch::State::Moved, {700, 300});
    World::Step(0.02f);
    Input::PressTouch(0, Touch::State::Ended, {700, 300});
    World::Step(0.02f);
    Clock::SetScale(1);
    Drive(0, 1);
    EXPECT_EQ(eye->mode, Mode::Orbit);
    EXPECT_LT(glm::distance(eye->Owner().Position(), before), 0.01f);
}

TEST_F(DriveCameraTest, TheDriverLooksAsideAndStraightAgain) {
    eye->mode = Mode::Driver;
    Drive(0, 0.1f);
    const float straight = EulerOf(eye->Owner().Rotation()).y;
    const auto looks = [&] { return AngleBetween(straight, EulerOf(eye->Owner().Rotation()).y); };
    eye->lookLeft = true;
    Drive(0, 0.2f);
    EXPECT_GT(looks(), -21) << "no faster than a head turns";
    Drive(0, 2);
    EXPECT_NEAR(looks(), -70, 1);
    eye->mode = Mode::Follow;
    Drive(0, 0.1f);
    eye->mode = Mode::Driver;
    Drive(0, 0.1f);
    EXPECT_NEAR(looks(), 0, 0.1f) << "who comes back looks ahead";
}

TEST_F(DriveCameraTest, JoysticksAndTheKeyCTakeTheNextView) {
    Input::PressKey(Key::C, true);
    World::Step();
    EXPECT_EQ(eye->mode, Mode::Orbit);
    Input::PressJoystick(1, 10);
    World::Step();
    Input::PressJoystick(2, 7);
    World::Step();
    EXPECT_EQ(eye->mode, Mode::Free);
    Input::PressJoystick(1, 7);
    World::Step();
    EXPECT_EQ(eye->mode, Mode::Free);
}

}  // namespace
