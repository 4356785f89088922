#pragma once

#include "vehicles/shops/BuyPopup.h"

// One thing that can be changed on a vehicle. What is tried on is seen at once, and saved only when
// it has been paid for.
class ShopTab : public Component {
public:
    virtual void Enter() = 0;  // it opens, or for another vehicle: all is as it was saved
    virtual void Leave() {}    // takes off whatever has not been paid for
    virtual std::optional<Purchase> Wanted() const { return {}; }  // tried on, and not yet paid for

protected:
    void Offer() const;  // after a change that needs no drawing anew
};

// The screen where a vehicle is changed. One of its tabs is open, and one popup serves them all.
// How it looks is up to each mode.
class CustomCar : public Component {
public:
    Ref<BuyPopup> popup;  // its own, unless somebody has set another one

    void Open(ShopTab& tab);
    void Close();   // nothing is shown, and nothing stays tried on
    void Redraw();  // later, if a finger is on it: a button must not vanish under a click

    void OnStart() override;
    void OnFrame(float) override;

protected:
    virtual bool HasVehicle() const = 0;  // it may have been sold meanwhile
    virtual void Draw() = 0;
    virtual void OnSwitch() {}  // another tab than before has been drawn
    bool IsOpen(const ShopTab& tab) const { return current == &tab; }

private:
    void StartAgain();

    Ref<ShopTab> current;
    bool stale = false;
    Subscription sales, refusals;
};
