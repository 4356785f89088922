/*
 * Turns the slider's value into decibels for the mixer group mainVolume. Changes to volume and
 * mute go through Apply and are heard at once, but they reach the preferences only with
 * UI_SaveSettings.
 */
#include "app/settings/AudioSettingsMenu.h"

#include "app/localisation/Localization.h"
#include "engine/base/Percent.h"
#include "engine/base/Preferences.h"
#include "engine/base/Round.h"
#include "engine/sound/Sounds.h"

namespace {

constexpr float Silence = -80;          // decibels
constexpr float LeastVolume = 0.0001f;  // as loud as that

}  // namespace

void AudioSettingsMenu::OnStart() {
    // Read before the volume, because UI_SetMainVolume ends in Apply, which needs isMuted.
    isMuted = Preferences::GetInt("muted") == 1;
    muteToggle->SetQuiet(isMuted);
    const float volume = Preferences::GetFloat("mainVolume", 1);
    mainVolumeSlider->SetQuiet(volume);
    UI_SetMainVolume(volume);
    language = Localization::Changed.Listen([this] { ShowVolume(); });
    initiated = true;
}

void AudioSettingsMenu::UI_SetMainVolume(float slider) {
    // Zero has no finite logarithm. At 0.0001 the result is 20 * -4 = -80 decibels, the same as
    // muted, and the text still rounds to 0.
    currentMainVolume = std::max(slider, LeastVolume);
    ShowVolume();
    Apply();
}

void AudioSettingsMenu::ShowVolume() {
    mainVolumeText->Set(PercentText(HalfEven<int>(currentMainVolume * 100)));
}

void AudioSettingsMenu::UI_ToggleMute() {
    isMuted = !isMuted;
    Apply();
}

void AudioSettingsMenu::Apply() const {
    Sounds::SetGroupVolume("mainVolume", isMuted ? Silence : 20 * std::log10(currentMainVolume));
}

void AudioSettingsMenu::UI_SaveSettings() {
    if (!initiated) return;
    Preferences::SetInt("muted", isMuted);
    Preferences::SetFloat("mainVolume", currentMainVolume);
    Preferences::Save();
}
