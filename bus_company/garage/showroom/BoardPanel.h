#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"

// Whether the bus shows where it goes. It costs nothing and counts at once.
class BoardPanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "ROUTE BOARD"; }
    const char* Tab() const override { return "BoardTab"; }
    const char* Icon() const override { return "nav_routes"; }
    void Enter() override { garage->Preview(Bus()); }
    void Fill(Box& panel) override;
    float Height() const override { return 150; }
    std::optional<float> SeenFrom() const override { return InFront; }

private:
    void Hide(bool hide);
};
