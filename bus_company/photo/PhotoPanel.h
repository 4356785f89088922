#pragma once

#include "bus_company/look/OverlayKit.h"

class CorvaPhotoMode;

// What the photographer can set, in five tabs. Bars and logo are part of the picture.
class PhotoPanel : public Component, public OverlayKit {
public:
    static PhotoPanel& Make(CorvaPhotoMode& studio);

    bool Covers(float2 screenPoint) const;
    void Sync();  // something was changed without the sliders
    void ShowControls(bool on);
    void Flash();
    void Toast(const std::string& words);

    void OnStart() override;
    void OnFrame(float) override;

private:
    struct Row {
        std::string label;
        float least, most;
        float& value;
        int digits = 0;
        const char* unit = "";
        std::function<void()> changed = [] {};
    };
    void ShowTab(int newTab);
    void AddRow(const Row& row);
    void AddButtons(const std::vector<std::pair<std::string, std::function<void()>>>& buttons);
    void Camera();
    void LightTab();
    void Filter();
    void Colours();
    void Effects();

    Ref<CorvaPhotoMode> studio;
    Ref<Box> controls, frame, content, bars, logo, flash, toast, showAgain;
    std::vector<Ref<Button>> tabs;
    int tab = 0;
    float y = 0, flashes = 0, toastSeconds = 0;
    std::vector<std::function<void()>> sync;
};
