/*
 * Drives the settings through their widgets and components, then checks what reaches the engine
 * and what is left after a restart or a change of scene. Panels save when they are hidden, so
 * tests that use the popup close it before they restart, while those that call a component
 * directly save by hand. After each restart the components are looked up anew. The quality and
 * frame rate methods take steps and not values, which explains the numbers passed to them.
 */
#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "app/settings/AudioSettingsMenu.h"
#include "app/settings/DebugMenu.h"
#include "app/settings/GraphicsSettingsMenu.h"
#include "app/settings/SettingManager.h"
#include "app/start/AppPanelsTest.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Sky.h"
#include "engine/sound/Sounds.h"

#include <gmock/gmock.h>

namespace {

class SettingsTest : public AppPanelsTest {
protected:
    // Asks the active scene each time, so it also holds after a restart or a change of scene.
    static bool Fog() { return World::ActiveScene().Settings<SkySettings>().fog; }
};

TEST_F(SettingsTest, TheMemoryChoosesOnceAndForAll) {
    struct Case {
        int memoryMb, level;
        bool fog, card = true;
    };
    // The levels change just above 4000 and 8000, and only the highest has fog. Without a graphics
    // card even 16'000 gives level 0. The case for level 2 comes last, because the restart below
    // expects to find it.
    for (const Case& c : {Case{4000, 0, false}, {4001, 1, false}, {8000, 1, false},
             {16'000, 0, false, false}, {8001, 2, true}}) {
        SCOPED_TRACE(c.memoryMb);
        Device::Now().memoryMb = c.memoryMb;
        Device::Now().graphicsCard = c.card;
        FindOne<GraphicsSettingsMenu>()->UI_ResetAutoDetect();
        EXPECT_EQ(Quality::Level(), c.level);
        EXPECT_EQ(Fog(), c.fog);
        EXPECT_EQ(Device::Now().frameRate, 30);
    }
    Restart();
    EXPECT_EQ(Quality::Level(), 2);
}

TEST_F(SettingsTest, WorkAtOnceAndAreKept) {
    Probe("Btn_SETTINGS").Press();
    Pass(1);
    auto& graphics = *FindOne<GraphicsSettingsMenu>();
    // A step far beyond the end stops there: at level 2, and at 60 frames below.
    graphics.UI_SetQualityLevel(5);
    graphics.UI_SetFPSTarget(100);
    EXPECT_EQ(Quality::Level(), 2);
    EXPECT_EQ(Device::Now().frameRate, 60);
    graphics.fogToggle->Set(true);
    graphics.mirrorToggle->Set(true);
    EXPECT_TRUE(Fog());

    Probe("Btn_SOUND").Press();
    auto& sound = *FindOne<AudioSettingsMenu>();
    sound.mainVolumeSlider->Set(0.1f);
    // The slider's share becomes decibels: 20 * log10(0.1) = -20.
    EXPECT_NEAR(Sounds::GroupVolume("mainVolume"), -20, 0.01f);
    Probe("Btn_CONTROLS").Press();
    Probe("Btn_Arrows").Press();
    Probe("Btn_LANGUAGE").Press();
    // Gives the opened tab a moment to show its language buttons before one is pressed.
    Pass(0.1f);
    Probe("Lang_German").Press();
    EXPECT_EQ(Localization::Current(), Localization::German);
    Probe("CloseButton").Press();
    // Longer than the popup's fading, so the panels are hidden and have saved before the restart.
    Pass(1);

    Restart();
    EXPECT_EQ(Quality::Level(), 2);
    EXPECT_EQ(Device::Now().frameRate, 60);
    EXPECT_TRUE(Fog());
    EXPECT_TRUE(FindOne<GraphicsSettingsMenu>()->mirrorToggle->On());
    EXPECT_NEAR(Sounds::GroupVolume("mainVolume"), -20, 0.01f);
    EXPECT_EQ(Preferences::GetText("Controller"), "Arrow");
    EXPECT_EQ(Localization::Current(), Localization::German);

    // Choosing automatically sets the level anew but leaves the mirrors as the player had them.
    FindOne<GraphicsSettingsMenu>()->UI_ResetAutoDetect();
    EXPECT_EQ(Quality::Level(), 0);
    EXPECT_TRUE(FindOne<GraphicsSettingsMenu>()->mirrorToggle->On());
}

TEST_F(SettingsTest, TellInThePlayersLanguageWhereEverythingIsKept) {
    // The lookup is shared by the whole program, so it is taken out again at the end for the tests
    // that follow.
    TX::SetLookUp(Localization::T);
    Probe("Btn_SETTINGS").Press();
    Pass(1);
    for (const auto& [language, words] : {std::pair("Lang_Spanish", "se queda en este equipo, en "),
             {"Lang_German", "bleibt auf diesem Computer, in "}}) {
        // The buttons are found by their English names even on the second round, when the words on
        // them are Spanish.
        Probe("Btn_LANGUAGE").Press();
        Pass(0.1f);
        Probe(language).Press();
        Probe("Btn_PRIVACY").Press();
        Pass(0.1f);
        EXPECT_THAT(Probe("Privacy").Words(), testing::HasSubstr(words + Files::DataFolder() + ". "));
    }
    TX::SetLookUp({});
}

TEST_F(SettingsTest, SlowPicturesLowerTheLevelForAllScenesUnlessThePlayerChoseIt) {
    Device::Now().memoryMb = 16'000;
    Device::Now().graphicsCard = true;
    CorvaGraphics::Apply();
    FindOne<GraphicsSettingsMenu>()->UI_ResetAutoDetect();
    // A step up from the 30 that the automatic choice has set, so the target becomes 60.
    FindOne<GraphicsSettingsMenu>()->UI_SetFPSTarget(30);
    FindOne<GraphicsSettingsMenu>()->UI_SaveSettings();
    for (const int level : {1, 0}) {
        EXPECT_TRUE(CorvaGraphics::StepDown());
        EXPECT_EQ(Quality::Level(), level);
        ChangeScene();
        EXPECT_EQ(Quality::Level(), level) << "in the next scene";
        // Only the level gives way; the frame rate stays as chosen.
        EXPECT_EQ(Device::Now().frameRate, 60);
    }
    // Nothing lies below level 0.
    EXPECT_FALSE(CorvaGraphics::StepDown());
    Restart();
    // The lowering holds for this run only and is not stored.
    EXPECT_EQ(Quality::Level(), 2) << "another evening";

    // A step of 0 leaves level 2 in place but makes it the player's own choice, which StepDown may
    // not touch.
    FindOne<GraphicsSettingsMenu>()->UI_SetQualityLevel(0);
    FindOne<GraphicsSettingsMenu>()->UI_SaveSettings();
    ChangeScene();
    EXPECT_FALSE(CorvaGraphics::StepDown());
    EXPECT_EQ(Quality::Level(), 2);
}

TEST_F(SettingsTest, SilenceIsNoVolumeOrMute) {
    auto& sound = *FindOne<AudioSettingsMenu>();
    sound.mainVolumeSlider->Set(0);
    // Zero has no logarithm, so silence is a fixed -80, the same as for mute.
    EXPECT_FLOAT_EQ(Sounds::GroupVolume("mainVolume"), -80);
    EXPECT_EQ(sound.mainVolumeText->Get(), "0%");
    sound.muteToggle->Set(true);
    // Moving the slider while muted is remembered but not heard; once the mute is lifted, full
    // volume gives 0 decibels.
    sound.mainVolumeSlider->Set(1);
    EXPECT_FLOAT_EQ(Sounds::GroupVolume("mainVolume"), -80);
    sound.muteToggle->Set(false);
    EXPECT_FLOAT_EQ(Sounds::GroupVolume("mainVolume"), 0);
}

TEST_F(SettingsTest, DevelopersSeeAndHearWhatIsSet) {
    Box& screen = *Canvas::Make("Debug").Get<Box>();
    const Ref<Sound> beep = Sound::Make("Beep", {.samples = std::vector<int16_t>(4410)});
    World::Build([&] {
        auto& menu = screen.Owner().Add<DebugMenu>();
        menu.debugOn = true;
        menu.debugText = screen.Add({.name = "Values"}).Owner().Add<RichText>();
        menu.clearSaveObj = screen.Add().Owner();
        for (Ref<SoundSource>* audio : {&menu.fxsAudio, &menu.musicAudio}) {
            *audio = screen.Owner().Add<SoundSource>();
            (*audio)->sound = beep;
        }
    });
    Pass(1);
    Sounds::SetGroupVolume("fxVolume", -6);
    // Lets the menu write its text again with the new volume.
    Pass(1);
    EXPECT_THAT(Probe("Values").Words(), testing::HasSubstr("-6 : Vol FXs\n"));
    // Exactly the two sources given to the menu should play; sources without the beep stay silent.
    for (const SoundSource* audio : FindAll<SoundSource>())
        EXPECT_EQ(audio->Playing(), audio->sound == beep);
}

}  // namespace
