#pragma once

#include "engine/canvas/Fields.h"

// Volume and mute of the driving mode.
class AudioSettingsMenu : public Component {
public:
    Ref<Text> mainVolumeText;
    Ref<Slider> mainVolumeSlider;
    Ref<Toggle> muteToggle;
    bool isMuted = false;
    float currentMainVolume = 1;

    void UI_SetMainVolume(float slider);
    void UI_ToggleMute();
    void UI_SaveSettings();

    void OnStart() override;

private:
    void Apply() const;
    void ShowVolume();

    Subscription language;
    bool initiated = false;  // before that there is nothing to save
};
