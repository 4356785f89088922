#pragma once

#include "bus_company/look/OverlayKit.h"

// What a test driver has before him: speed, gear and engine speed, and the buttons of its lamps.
class TestDriveHud : public Component, public OverlayKit {
public:
    void OnStart() override;
    void OnFrame(float) override;

private:
    Box& AddDashboard(Box& safe);

    Ref<Text> speed, gear, rpm;
    float shownRpm = 0;
    std::vector<Ref<Image>> segments;  // of the engine's speed, the lowest first
};
