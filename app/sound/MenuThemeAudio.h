#pragma once

#include "engine/canvas/Button.h"
#include "engine/sound/SoundSource.h"

#include <string>
#include <unordered_set>
#include <vector>

// The menu's music, and a sound for each of its buttons, chosen by the button's name.
class MenuThemeAudio : public Component {
public:
    Ref<Sound> music, click, confirm, whoosh;
    std::string output = "Music", sfxOutput = "Effects";  // groups of the two sources
    float musicVolume = 0.55f, sfxVolume = 0.9f;
    std::vector<std::string> confirmButtons{
        "VehicleSelectButton", "DriveButton", "Buy", "BuyButton", "ClaimButton"};
    std::vector<std::string> whooshButtons{"BackButton", "PrevButton", "NextButton"};
    float rescanInterval = 0.25f;  // buttons made later get their sound as well

    void HookAllButtons();
    void HookButton(Button* button);
    Ref<Sound> Pick(std::string_view buttonName) const;
    void Play(Ref<Sound> clip);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float) override;

private:
    Ref<SoundSource> musicSource, sfxSource;
    std::unordered_set<int> hookedButtons;  // by id
    float rescanTimer = 0;
};

// Sounds once for each click that began on a button that could be pressed.
class MenuThemeClick : public PointerListener {
public:
    Ref<MenuThemeAudio> owner;
    Ref<Button> button;
    Ref<Sound> clip;

private:
    bool Hears(PointerCall call) const override;
    void Hear(PointerCall call, const PointerEvent& event) override;

    bool pressedWhileInteractable = false;
};
