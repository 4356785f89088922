#pragma once

#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/OverlayKit.h"

// What is on the screen in the garage: which bus stands there, and the liveries that it could wear.
// A tap tries one on; only what is applied stays.
class GarageScreen : public Component, public OverlayKit {
public:
    void OnStart() override;

private:
    void BusBar();
    void LiveryPanel();
    void Scopes(Box& panel);
    void Grid(Box& panel);
    void Swatch(Box& grid, int livery, float2 place);
    void ApplyButton(Box& panel);
    void Redraw();
    void Apply();
    int Worn() const;  // by the bus, or by the fleet

    CorvaGarasi* garage = nullptr;
    CorvaSim* sim = nullptr;
    Ref<Box> content;
    Ref<ScrollView> liveries;
    bool wholeFleet = false;
    int chosen = -1;
    Subscription busChanges;
};
