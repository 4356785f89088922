/*
 * Runs whole test drives against a small company and a made-up track scene, checking that clock,
 * scene, cameras, canvases and preferences return to what they were. The three tests leave by
 * different ways: after the drive has begun, while the curtain is still closed, and by quitting
 * the game.
 */
#include "bus_company/test_drive/CorvaTestDrive.h"

#include "bus_company/sim/TestCompany.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/scenes/Scenes.h"

namespace {

class Drive : public TestCompany {
protected:
    Scene& home = World::ActiveScene();
    Camera& eye = home.Add("Eye").Add<Camera>();

    void SetUp() override {
        Scenes::SetTable({{"TestTrack", "TestTrack", [](Scene& scene) {
                               Object& track = scene.Add("Track");
                               // The track itself is the starting place, and no lighting is set,
                               // so the drive has to manage without it.
                               track.Add<CorvaTestTrackRefs>().driveStart = track;
                           }}});
        sim.SetSpeed(2);
    }
    void TearDown() override { World::Clear(); }

    void Begin() {
        CorvaTestDrive::Begin(AddBus().uid);
        // A hundred steps of 0.05 make five seconds of game time for loading and fading.
        for (int i = 0; i < 100; ++i) {
            Scenes::FinishMaking();
            World::Step(0.05f);
        }
    }
};

TEST_F(Drive, LeavesTheCompanyAsItWas) {
    Canvas& screen = Canvas::Make("Screen");
    Camera& off = home.Add("Another").Add<Camera>();
    off.SetEnabled(false);
    // Differs from the 1 that the drive writes, so a forgotten restore would show.
    Preferences::SetInt("mirror", 0);
    Begin();
    ASSERT_TRUE(CorvaTestDrive::Active);
    EXPECT_EQ(sim.S.speed, 0) << "The company waits.";
    EXPECT_EQ(World::ActiveScene().name, "TestTrack");
    EXPECT_FALSE(eye.Enabled() || screen.Enabled());
    EXPECT_EQ(Preferences::GetText("GameType"), "Offline");

    CorvaTestDrive::I->End();
    // A second call must do no harm.
    CorvaTestDrive::I->End();
    for (int i = 0; i < 60; ++i)
        World::Step(0.05f);
    EXPECT_FALSE(CorvaTestDrive::Active);
    EXPECT_EQ(sim.S.speed, 2);
    EXPECT_EQ(&World::ActiveScene(), &home);
    EXPECT_TRUE(eye.Enabled() && screen.Enabled());
    EXPECT_FALSE(off.Enabled());
    EXPECT_FALSE(Preferences::Has("GameType")) << "It was not there before.";
    EXPECT_EQ(Preferences::GetInt("mirror"), 0);
}

TEST_F(Drive, EndsBeforeItHasBegunIfThePlayerTurnsBack) {
    CorvaTestDrive::Begin(AddBus().uid);
    // Stops as soon as Enter has made the track active. Run then still waits a few frames before
    // making the buttons, so End can only leave its flag.
    for (int i = 0; i < 100 && World::ActiveScene().name != "TestTrack"; ++i) {
        Scenes::FinishMaking();
        World::Step(0.05f);
    }
    ASSERT_TRUE(CorvaTestDrive::Active) << "the track is there, but still behind the curtain";
    CorvaTestDrive::I->End();
    for (int i = 0; i < 100; ++i)
        World::Step(0.05f);
    EXPECT_FALSE(CorvaTestDrive::Active);
    EXPECT_EQ(sim.S.speed, 2);
}

TEST_F(Drive, ReachesNoSave) {
    Begin();
    // Quitting skips Leave; OnQuit alone has to give back speed and preferences.
    World::Quit();
    EXPECT_EQ(sim.S.speed, 2);
    EXPECT_FALSE(Preferences::Has("GameType"));
}

}  // namespace
