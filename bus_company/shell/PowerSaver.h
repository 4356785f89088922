#pragma once

#include "bus_company/shell/Overlay.h"

// While nobody touches the game, the screen may sleep, and only every other picture is drawn.
class PowerSaver : public OverlayPart {
public:
    static bool KeepScreenOn();
    static bool BatterySaver();
    void ApplyPower();  // what the player has chosen

    void OnCreate() override;
    void OnFrame(float) override;
    void OnDestroy() override;

private:
    double lastInputT = 0;  // when the player last did something
};
