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
    virtual const char* Icon() const = 0;   // a picture in "Corva/UI/"
    virtual void Fill(Box& panel) = 0;
    // The heading of whoever sees it best; none if it is all around the bus.
    virtual std::optional<float> SeenFrom() const { return {}; }
    static constexpr float InFront = 164, FromTheSide = 108;
    virtual void Enter() = 0;  // it opens, or for another bus
    virtual void Leave() {}    // whatever Preview does not take back is taken back here
    void Redraw();

protected:
    static void Tap();  // the click
    const BusState& Bus() const { return *garage->Bus(); }

    // What the player pays for, as it was when he said so, whatever he tries on meanwhile.
    struct Purchase {
        const char* advert;  // its placement
        std::string entry;   // in the company's books
        Rupiah price = 0;
        std::function<bool(const char* how)> install;  // "cash" or "ad"; false if it failed
    };
    Rupiah PriceOf(const char* part, Rupiah usual) const;
    // Two buttons at the lower edge. They ask what is wanted when they are pressed.
    void PayButtons(Box& panel, Rupiah price, std::function<Purchase()> wanted);
    void AllowPaying(bool on);
    void Buy(const Purchase& wanted);
    void Watch(Purchase wanted);

    CorvaGarasi* garage = nullptr;
    CorvaSim* sim = nullptr;

private:
    void Installed();

    Ref<Button> buy, watch;
};

// What is on the screen in the garage: the way back, which bus stands there, and one open panel.
class GarageScreen : public Component, public OverlayKit {
public:
    void OnStart() override;
    void Redraw();

    // For whatever else is shown in the hall: the room between the company's bars, the way out of
    // it, and drawing anew without losing one's place in a list.
    static Box& Room(Box& canvas);
    static void WayOut(Box& room);
    static void Anew(Box& room, const std::function<void()>& draw);

private:
    void BusBar();
    void Tabs();
    void Panel();
    void Open(GaragePanel& panel);

    CorvaGarasi* garage = nullptr;
    Ref<Box> content;
    Ref<GaragePanel> open;
    Subscription busChanges;
};
