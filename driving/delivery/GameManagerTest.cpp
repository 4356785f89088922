#include "driving/delivery/GameManager.h"

#include "app/settings/SettingManager.h"
#include "app/sound/CorvaAudio.h"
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

}  // namespace
