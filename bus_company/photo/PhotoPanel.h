#pragma once

#include "bus_company/look/OverlayKit.h"

class CorvaPhotoMode;

// What the photographer can set, in five tabs. Bars and logo are part of the picture.
class PhotoPanel : public Component, public OverlayKit {
public:
    static PhotoPanel& Make(CorvaPhotoMode& studio);

    bool Covers(float2 screenPoint) const;
    float CoveredShare() const;  // of the picture's width, by the tabs
    void Sync();                 // something was changed without the sliders
    void ShowControls(bool on);  // off for a photo: then no message or flash gets into it either
    void Flash();
    void Toast(const std::string& words, float seconds = 2.8f);

    void OnStart() override;
    void OnFrame(float) override;

private:
    struct Row {
        std::string label;
        float least, most;
        float& value;
        std::string_view pattern;
        std::function<void()> changed = [] {};
    };
    struct Choice {
        std::string label;
        std::function<void()> action;
        bool chosen = false;
    };
    void ShowTab(int newTab);
    void AddRow(const Row& row);
    void AddButtons(const std::vector<Choice>& choices);
    void AddLogo(Box& safe);
    static void AddIcon(Button& button, const char* picture, Colour colour);
    void Camera();
    void LightTab();
    void Filter();
    void Colours();
    void Effects();

    Ref<CorvaPhotoMode> studio;
    Ref<Box> controls, frame, content, bars, logo, flash, toast, showAgain;
    std::vector<Ref<Button>> tabs;
    int tab = 0;
    bool hidden = false;
    float y = 0, flashes = 0, toastSeconds = 0;
    std::vector<std::function<void()>> sync;
};
