#pragma once

#include "bus_company/look/OverlayKit.h"

// What lies over the test track whether the player drives or walks: the ways out of the bus, back
// into it and home, and a line that tells what to do.
class TestDriveButtons : public Component, public OverlayKit {
public:
    static TestDriveButtons& Make();

    void ShowHint(std::string words, float seconds = 3.5f);
    void HideHint();

    void OnFrame(float) override;

private:
    void Build();

    Ref<Object> night, day, view, getIn, getOut;
    Ref<Text> hint, viewName;
    float hintSeconds = 0;
};
