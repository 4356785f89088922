#pragma once

#include "bus_company/look/OverlayKit.h"

// Lies over everything while the test track comes and goes.
class TestDriveCurtain : public Component, public OverlayKit {
public:
    static constexpr const char* Tag = "Curtain";

    static TestDriveCurtain& Make(const std::string& busName);

    Routine Fade(float to, float seconds);
    void Load(float share) { target = share; }  // the bar follows, but never jumps
    bool Loaded() const { return shown > 0.999f; }
    void HideArt();  // on the way back there is nothing to wait for

    void OnFrame(float) override;

private:
    void Build(const std::string& busName);
    void ShowBar();

    Ref<Object> art;
    Ref<Box> bar;
    Ref<Text> percent;
    float shown = 0, target = 0.05f;
};
