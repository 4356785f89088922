#pragma once

#include "bus_company/look/OverlayKit.h"

// Buttons that float around the bus on the turntable, one beside each part that can be changed.
class Hotspots : public Component, public OverlayKit {
public:
    struct Spot {
        std::string part, label;
        float3 place;  // in the world
        bool fitted = false;
    };
    std::function<void(const std::string& part)> onPress;

    void Show(std::vector<Spot> newSpots, const std::string& chosen);
    void Hide() { Show({}, ""); }

    void OnLate(float) override;

private:
    std::vector<Spot> spots;
    std::vector<Ref<Box>> buttons;
    Ref<Box> area;
};
