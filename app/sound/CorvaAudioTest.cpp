/*
 * Checks the stored volumes by what they do to the engine, the scene's ambience and the menu's
 * music, and which sound a button gets.
 */
#include "app/sound/CorvaAudio.h"

#include "app/sound/MenuThemeAudio.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/Sounds.h"

namespace {

using CorvaAudioTest = CanvasTest;

// Ten steps lead from full volume to 0 and the eleventh changes nothing. On the way up, the last
// two of the twelve are likewise lost at 100%.
TEST_F(CorvaAudioTest, VolumesStepByTenthsAndStayWithinTheirRange) {
    for (const char* shown :
        {"90%", "80%", "70%", "60%", "50%", "40%", "30%", "20%", "10%", "0%", "0%"}) {
        CorvaAudio::Step(CorvaAudio::KMaster, -1);
        EXPECT_EQ(CorvaAudio::Pct(CorvaAudio::KMaster), shown);
    }
    EXPECT_EQ(Sounds::Volume(), 0);
    for (int i = 0; i < 12; ++i)
        CorvaAudio::Step(CorvaAudio::KMaster, 1);
    EXPECT_EQ(CorvaAudio::Pct(CorvaAudio::KMaster), "100%");
}

TEST_F(CorvaAudioTest, ASecondSceneDoesNotLowerTheAmbienceAgain) {
    auto& source = World::ActiveScene().Add("CV_Ambience").Add<SoundSource>();
    source.volume = 0.6f;
    CorvaAudio::Init();
    Preferences::SetFloat(CorvaAudio::KAmb, 0.5f);
    // Each load must start from the original 0.6, giving 0.6 * 0.5 = 0.3; starting from the volume
    // in force would give 0.15 the second time.
    for (int i = 0; i < 3; ++i) {
        Scenes::OnLoaded(World::ActiveScene(), LoadMode::Additive);
        EXPECT_FLOAT_EQ(source.volume, 0.3f);
    }
    Preferences::SetFloat(CorvaAudio::KAmb, 1);
    CorvaAudio::Apply();
    EXPECT_FLOAT_EQ(source.volume, 0.6f);
}

TEST_F(CorvaAudioTest, TheMenusMusicFollowsItsSetting) {
    auto& theme = World::ActiveScene().Add("Theme").Add<MenuThemeAudio>();
    theme.musicVolume = 0.6f;
    for (int i = 0; i < 5; ++i)
        CorvaAudio::Step(CorvaAudio::KMusic, -1);
    // The theme takes over the volume in its frame: five steps leave 0.5, and 0.6 * 0.5 = 0.3.
    World::Step();
    EXPECT_FLOAT_EQ(theme.Owner().Get<SoundSource>()->volume, 0.3f);
}

TEST_F(CorvaAudioTest, ButtonsSoundAsTheyAreCalled) {
    auto& theme = World::ActiveScene().Add("Theme").Add<MenuThemeAudio>();
    theme.click = Sound::Make("click", {});
    theme.confirm = Sound::Make("confirm", {});
    EXPECT_EQ(theme.Pick("BuyButton"), theme.confirm);
    // Names have to match exactly, capitals included.
    EXPECT_EQ(theme.Pick("buybutton"), theme.click);
    EXPECT_EQ(theme.Pick("BackButton"), theme.click);  // its own sound is not set
}

}  // namespace
