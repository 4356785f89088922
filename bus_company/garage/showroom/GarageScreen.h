#pragma once

#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/OverlayKit.h"

// One thing that can be changed on the bus in the garage. Each kind is a component on the garage's
// canvas and draws itself into the panel at the right. What is tried on there is a preview: only
// what has been paid for stays.
class GaragePanel : public Component, public OverlayKit {
public:
    void OnCreate() override;

    virtual const char* Title() const = 0;  // in English
    virtual void Fill(Box& panel) = 0;
    virtual void Enter() = 0;  // it opens, or for another bus
    void Redraw();

protected:
    static void Tap();  // the click
    const BusState& Bus() const { return *garage->Bus(); }

    CorvaGarasi* garage = nullptr;
    CorvaSim* sim = nullptr;
};

// What is on the screen in the garage: the way back, which bus stands there, and one open panel.
class GarageScreen : public Component, public OverlayKit {
public:
    void OnStart() override;
    void Redraw();

private:
    void BusBar();
    void Panel();
    void Open(GaragePanel& panel);

    CorvaGarasi* garage = nullptr;
    Ref<Box> content;
    Ref<GaragePanel> open;
    Subscription busChanges;
};
