#pragma once

#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/OverlayKit.h"
#include "vehicles/shops/CustomCar.h"

// One thing that can be changed on the bus in the garage. Each kind is a component on the garage's
// canvas and draws itself into the panel at the right. What is tried on there is a preview: only
// what has been paid for stays.
class GaragePanel : public ShopTab, public OverlayKit {
public:
    void OnCreate() override;

    virtual const char* Title() const = 0;  // in English
    virtual const char* Tab() const = 0;    // the name of its button
    virtual const char* Icon() const = 0;   // a picture in "Corva/UI/"
    virtual void Fill(Box& panel) = 0;
    virtual float Height() const { return 0; }  // of what is in it; 0: all that there is
    // The heading of whoever sees it best; none if the panel turns the camera by itself.
    virtual std::optional<float> SeenFrom() const { return {}; }
    virtual bool InTheDark() const { return false; }  // it is about lights
    static constexpr float InFront = 164, FromTheCorner = 130, FromTheSide = 108;
    void Redraw();

protected:
    static void Tap();  // the click
    const BusState& Bus() const { return *garage->Bus(); }
    Rupiah PriceOf(const char* part, Rupiah usual) const;
    static const char* Method(Purchase::Paid how);  // as those know it who count such things

    CorvaGarasi* garage = nullptr;
    CorvaSim* sim = nullptr;
};

// What is on the screen in the garage: the way back, which bus stands there, and one open panel.
class GarageScreen : public CustomCar, public OverlayKit {
public:
    void OnStart() override;
    void OnFrame(float dt) override;

    // For whatever else is shown in the hall: the room between the company's bars, the way out of
    // it (to the depot, or else to what comes next), and drawing anew without losing one's place in
    // a list.
    static Box& Room(Box& canvas, const char* name);
    static void WayOut(Box& room, std::function<void()> next = {});
    static void Anew(Box& room, const std::function<void()>& draw);

private:
    bool HasVehicle() const override { return garage->Bus(); }
    void Draw() override;
    void OnSwitch() override;  // the new panel glides in
    void BuildPopup(Box& room);
    void BusBar();
    void Tabs();
    void Panel(GaragePanel& open);
    std::vector<GaragePanel*> Panels() const;

    CorvaGarasi* garage = nullptr;
    Ref<Box> content, panelCard;
    Ref<GaragePanel> lastOpen;
    Subscription busChanges, sales;
};
