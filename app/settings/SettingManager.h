#pragma once

#include "app/panels/PanelMotion.h"
#include "engine/canvas/Button.h"

// The settings popup of the driving mode: its tabs, and the choice of how to steer. What lies on
// the tabs are components of their own.
class SettingManager : public Component {
public:
    Ref<Box> popupPanel;  // lies on the background
    Ref<Group> backgroundFade;
    float animDuration = 0.3f;
    Ref<Object> panelGraphics, panelControls, panelSound, panelLanguage, panelPrivacy;
    Ref<Button> btnTabGraphics, btnTabControls, btnTabSound, btnTabLanguage, btnTabPrivacy;
    Ref<Button> btnSteer, btnArrow, btnTilt;
    Colour inactiveColor{1, 1, 1}, activeColor{1, 1, 1};

    void OpenSettings();
    void CloseSettings();
    // "graphics", "controls", "sound", "language" or "privacy"
    void SwitchTab(std::string_view name);
    void KontrolSteer() { ChooseControl("Steer"); }
    void KontrolArrow() { ChooseControl("Arrow"); }
    void KontrolTilt() { ChooseControl("Tilt"); }

    void OnStart() override;

private:
    void ShowTab(std::string_view name);
    void ChooseControl(std::string_view name);
    void ShowControl();
    void ShowButton(const Ref<Button>& button, bool active) const;

    PanelMotion motion;
};
