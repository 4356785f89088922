/*
 * Runs the settings window with its tabs and the choice of steering. Two tables of member pointers
 * tie names to buttons, panels and methods, so the same loops serve all rows and pass over what a
 * scene has not set. ShowTab and ShowControl only change what is seen; the actions around them add
 * the click, and ChooseControl also stores the choice.
 */
#include "app/settings/SettingManager.h"

#include "app/sound/SoundManager.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/canvas/Image.h"

namespace {

struct Tab {
    std::string_view name;
    Ref<Object> SettingManager::*panel;
    Ref<Button> SettingManager::*button;
};
constexpr Tab Tabs[] = {
    {"graphics", &SettingManager::panelGraphics, &SettingManager::btnTabGraphics},
    {"controls", &SettingManager::panelControls, &SettingManager::btnTabControls},
    {"sound", &SettingManager::panelSound, &SettingManager::btnTabSound},
    {"language", &SettingManager::panelLanguage, &SettingManager::btnTabLanguage},
    {"privacy", &SettingManager::panelPrivacy, &SettingManager::btnTabPrivacy},
};

struct Steering {
    std::string_view name;
    Ref<Button> SettingManager::*button;
    void (SettingManager::*choose)();
};
constexpr Steering Steerings[] = {
    {"Steer", &SettingManager::btnSteer, &SettingManager::KontrolSteer},
    {"Arrow", &SettingManager::btnArrow, &SettingManager::KontrolArrow},
    {"Tilt", &SettingManager::btnTilt, &SettingManager::KontrolTilt},
};

}  // namespace

void SettingManager::OnStart() {
    backgroundFade->Owner().SetActive(false);
    for (const Tab& tab : Tabs) {
        // The handlers may keep references to the rows, as both tables last as long as the
        // program.
        if (const Ref<Button>& button = this->*tab.button)
            button->OnClick([this, &tab] { SwitchTab(tab.name); });
    }
    for (const Steering& each : Steerings) {
        if (const Ref<Button>& button = this->*each.button)
            button->OnClick([this, &each] { (this->*each.choose)(); });
    }
}

void SettingManager::OpenSettings() {
    // ShowTab and not SwitchTab, or the click would sound twice.
    ShowTab("graphics");
    motion.Open(*this, backgroundFade->Owner(), popupPanel, animDuration);
    SoundManager::playClick();
}

void SettingManager::CloseSettings() {
    motion.Close(*this, backgroundFade->Owner(), popupPanel, animDuration);
    SoundManager::playClick();
}

void SettingManager::SwitchTab(std::string_view name) {
    ShowTab(name);
    SoundManager::playClick();
}

void SettingManager::ShowTab(std::string_view name) {
    for (const Tab& tab : Tabs) {
        // Rows that do not match are switched off, so a name that is in no row leaves all panels
        // hidden.
        const bool active = SameNoCase(tab.name, name);
        if (const Ref<Object>& panel = this->*tab.panel) panel->SetActive(active);
        ShowButton(this->*tab.button, active);
    }
    ShowControl();
}

void SettingManager::ChooseControl(std::string_view name) {
    // Stored first, because ShowControl reads the choice back from the preferences.
    Preferences::SetText("Controller", name);
    ShowControl();
    SoundManager::playClick();
}

void SettingManager::ShowControl() {
    std::string chosen = Preferences::GetText("Controller", "Steer");
    // Only the mark changes. The stored "Tilt" stays, and a scene that has the button marks it
    // again.
    if (chosen == "Tilt" && !btnTilt) chosen = "Steer";  // which is what works instead
    for (const Steering& each : Steerings)
        ShowButton(this->*each.button, each.name == chosen);
}

void SettingManager::ShowButton(const Ref<Button>& button, bool active) const {
    if (!button) return;
    button->Get<Image>()->SetColor(active ? activeColor : inactiveColor);
    // The indicator is optional; a button without one shows its state by colour alone.
    if (Object* indicator = button->Owner().Child("Indicator")) indicator->SetActive(active);
}
