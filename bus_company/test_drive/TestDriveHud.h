#pragma once

#include "bus_company/look/OverlayKit.h"

// What a test driver has before him: speed, gear and engine speed, and a few buttons.
class TestDriveHud : public Component, public OverlayKit {
public:
    void OnStart() override;
    void OnFrame(float) override;

private:
    void AddButtons(Box& safe);
    void AddDashboard(Box& safe);

    Ref<Text> speed, gear, rpm, night, view, hint;
    std::vector<Ref<Image>> segments;  // of the engine's speed, the lowest first
    float hintSeconds = 9;
};
