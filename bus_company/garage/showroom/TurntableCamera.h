#pragma once

#include "vehicles/shops/CameraMenu.h"

// Circles round what stands on the garage's turntable, and turns to whatever a panel is about.
class TurntableCamera : public CameraMenu {
public:
    // Turns there and stays, until somebody drags; none: it stays where it is.
    void LookFrom(std::optional<float> heading);

    struct View {
        float pitch, distance;
        std::optional<float> yaw;  // none: as now
        float aside = 0;
        bool circles = false;  // by itself
    };
    void Look(const View& view);

    bool lifts = false;  // what is on show, clear of an offer at the picture's lower edge

    void OnLate(float dt) override;

private:
    std::optional<float> wantedYaw;
};
