/*
 * Opens the photo studio in a small world of one camera, a box for a bus and a sun, and checks
 * what the player would see in it and what is left behind when it closes. Each test lets the world
 * step after Open before it looks at anything, because the studio does its work as frames pass.
 * CorvaPhotoMode keeps its state in statics and stops the clock, so every test ends with
 * ForceClose and the fixture clears the world.
 */
#include "bus_company/photo/CorvaPhotoMode.h"

#include "bus_company/photo/PhotoPanel.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Probe.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/driving/VehicleLamp.h"

#include <gtest/gtest.h>

namespace {

class PhotoMode : public testing::Test {
protected:
    Scene& scene = World::ActiveScene();
    Object& eye = scene.Add("Eye");
    Object& bus = scene.Add("Bus");
    CarWashLighting& lighting = scene.Add("Light").Add<CarWashLighting>();

    void SetUp() override {
        eye.tag = "MainCamera";
        eye.Add<Camera>();
        // With the centre at 1.6 and a height of 3.2 the box stands on the ground, and its length
        // of 12 lies along z.
        auto& body = bus.Add<BoxCollider>();
        body.centre = {0, 1.6f, 0};
        body.size = {2.5f, 3.2f, 12};
        lighting.sun = scene.Add("Sun").Add<Light>();
        lighting.sun->intensity = 100;
    }
    void TearDown() override {
        World::Clear();
        // The studio sets the scale to 0, and a test that broke off before closing it would leave
        // the next one standing still.
        Clock::SetScale(1);
    }
    static float3 Place() { return Camera::Main()->Owner().Position(); }
};

TEST_F(PhotoMode, GivesTheWorldBackAsItWas) {
    Canvas& screen = Canvas::Make("Screen");
    bool left = false;
    CorvaPhotoMode::Open({.bus = bus, .lighting = lighting, .onExit = [&] { left = true; }});
    World::Step(0.1f);
    EXPECT_EQ(Clock::Scale(), 0);
    EXPECT_FALSE(screen.Enabled());
    EXPECT_NE(&Camera::Main()->Owner(), &eye);

    CorvaPhotoMode::I->lightPower = 2;
    CorvaPhotoMode::I->ApplyLight();
    // lightPower is a factor on the strength that the sun came with: 100 times 2 is 200, and
    // closing must bring back the 100.
    EXPECT_FLOAT_EQ(lighting.sun->intensity, 200);
    CorvaPhotoMode::ForceClose();
    World::Step(0.1f);
    World::Step(0.1f);
    EXPECT_TRUE(left && screen.Enabled());
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_EQ(&Camera::Main()->Owner(), &eye);
    EXPECT_FLOAT_EQ(lighting.sun->intensity, 100);
    EXPECT_FALSE(CorvaPhotoMode::On);
}

TEST_F(PhotoMode, LaysItsLooksOverTheScenesOwn) {
    scene.Add("Dull").Add<Volume>().grading = {.saturation = -20, .filter = Colour{0.5f, 1, 1, 1}};
    CorvaPhotoMode::Open({.bus = bus, .lighting = lighting});
    World::Step(0.1f);
    const auto seen = [] { return Volume::Over(*Camera::Main()); };
    // No look has been chosen yet, so the scene's own -20 shows unchanged.
    EXPECT_EQ(seen().saturation, -20);
    const auto choose = [](std::string_view name) {
        const auto look = std::ranges::find(PhotoLooks, name, &PhotoLook::name);
        CorvaPhotoMode::I->SetPreset(int(look - PhotoLooks.begin()));
        World::Step(0.1f);
    };
    choose("Vivid");
    // Saturation is added to the scene's: -20 and 28 make 8.
    EXPECT_EQ(seen().saturation, 8);
    choose("Black & White");
    // The sum would be -120 here, but it stops at -100.
    EXPECT_EQ(seen().saturation, -100);
    choose("Vintage");
    EXPECT_FLOAT_EQ(seen().filter->r, 0.5f);
    // Filters are multiplied: red keeps the scene's 0.5, as 0.5 times 1, and blue becomes 1 times
    // 0.84.
    EXPECT_FLOAT_EQ(seen().filter->b, 0.84f);
    CorvaPhotoMode::ForceClose();
}

TEST_F(PhotoMode, SwitchesTheBusesLampsOnByNight) {
    auto& lamps = bus.Add<VehicleLamp>();
    CorvaPhotoMode::Open({.bus = bus, .lighting = lighting});
    World::Step(0.1f);
    CorvaPhotoMode::I->ToggleNight();
    EXPECT_TRUE(lamps.isLampOn);
    // Switched off by hand at night, the lamps must stay off when day returns; simply toggling
    // them back would light them.
    lamps.TombolLampu();
    CorvaPhotoMode::I->ToggleNight();
    EXPECT_FALSE(lamps.isLampOn) << "they were off already";
    CorvaPhotoMode::ForceClose();
}

TEST_F(PhotoMode, BeginsWhereNothingHidesTheBus) {
    // A wall all along the side that it would choose first.
    Object& wall = scene.Add("Wall");
    // The wall stands 5 from the bus, square to the view from 215 degrees, so a camera on that
    // side would have to stay nearer than 5.
    wall.SetPose(Euler(0, 215) * float3(0, 0, -5) + float3(0, 3, 0), Euler(0, 215));
    wall.Add<BoxCollider>().size = {12, 6, 0.4f};
    CorvaPhotoMode::Open({.bus = bus});
    World::Step(0.1f);
    EXPECT_GT(glm::length(Place()), 12);
    // A dot product below 0.8 means at least about 37 degrees away from the walled side.
    EXPECT_LT(glm::dot(Unit(Place()), Euler(0, 215) * float3(0, 0, -1)), 0.8f);
    CorvaPhotoMode::ForceClose();
}

TEST_F(PhotoMode, KeepsTheLastPhotosMessageOutOfTheNext) {
    CorvaPhotoMode::Open({.bus = bus});
    World::Step(0.1f);
    PhotoPanel& panel = *FindAll<PhotoPanel>().front();
    panel.Flash();
    World::Step(0.1f);
    panel.ShowControls(false);
    panel.Toast("Photo saved");  // only now the first one is written
    World::Step(0.1f);
    EXPECT_FALSE(Probe("Flash").Found());
    EXPECT_FALSE(Probe("Photo saved").Found());
    // The message kept its remaining time while it was hidden, so it appears together with the
    // controls.
    panel.ShowControls(true);
    EXPECT_TRUE(Probe("Photo saved").Found());
    CorvaPhotoMode::ForceClose();
}

}  // namespace
