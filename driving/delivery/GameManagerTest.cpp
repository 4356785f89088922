#include "driving/delivery/GameManager.h"

#include "app/settings/SettingManager.h"
#include "app/sound/CorvaAudio.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/screen/DrivingScreen.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/TestScene.h"
#include "engine/sound/Sounds.h"

namespace {

class GameManagerTest : public TestScene {};

// Whoever has made the game quiet does not want it loud after a rest. Escape may come twice.
TEST_F(GameManagerTest, RestsAndGoesOnAsItWas) {
    constexpr float Quiet = 0.4f;
    Preferences::SetFloat(CorvaAudio::KMaster, Quiet);
    auto& game = World::ActiveScene().Add("Game").Add<GameManager>();
    for (int rest = 0; rest < 2; ++rest) {
        game.TombolPause();
        game.TombolPause();
        EXPECT_EQ(Clock::Scale(), 0);
        EXPECT_EQ(Sounds::Volume(), 0);
        game.TombolResume();
        EXPECT_EQ(Clock::Scale(), 1);
        EXPECT_EQ(Sounds::Volume(), Quiet);
    }
}

TEST_F(GameManagerTest, IsQuietAgainOnceTheVolumeIsSet) {
    auto& game = World::ActiveScene().Add("Game").Add<GameManager>();
    AddPause(*Canvas::Make("Controls").Get<Box>(), game);
    World::Step();
    game.TombolPause();
    auto& settings = *FindOne<SettingManager>();
    settings.OpenSettings();
    settings.SwitchTab("sound");
    CorvaAudio::Step(CorvaAudio::KMaster, -1);
    EXPECT_FLOAT_EQ(Sounds::Volume(), 0.9f);
    settings.CloseSettings();
    EXPECT_EQ(Sounds::Volume(), 0);
    game.TombolResume();
    EXPECT_FLOAT_EQ(Sounds::Volume(), 0.9f);
}

// A single press in the pause doesn't cost a job. Whoever drives on is asked again the next time.
TEST_F(GameManagerTest, AsksBeforeAJobIsGivenUp) {
    Preferences::SetInt("Route_StartIndex", 0);
    Preferences::SetInt("Route_FinishIndex", 1);
    Object& control = World::ActiveScene().Add("Game");
    auto& game = control.Add<GameManager>();
    game.citySpawnPoints = {control.Add("Harbour"), control.Add("Market")};
    auto& gps = control.Add<GPSManager>();
    gps.gameManager = game;
    control.Add<JobManager>().gpsManager = gps;
    AddPause(*Canvas::Make("Controls").Get<Box>(), game);
    World::Step();
    auto& yard = *game.pausePanel->Child("Card/Btn_BACK TO THE YARD")->Get<Button>();
    const auto words = [&] { return yard.Owner().Below<Text>(Find::All)->Get(); };
    for (int rest = 0; rest < 2; ++rest) {
        game.TombolPause();
        EXPECT_EQ(words(), "BACK TO THE YARD");
        yard.Press();
        EXPECT_EQ(words(), "GIVE UP THIS JOB?");
        game.TombolResume();
    }
}

}  // namespace
