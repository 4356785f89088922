#pragma once

#include "driving/menu/MenuKit.h"
#include "vehicles/parts/VehicleMod.h"
#include "vehicles/shops/CustomCar.h"

// What can be changed on the player's vehicle. Each kind is a component beside the garage.
class TruckShop : public ShopTab, public MenuKit {
public:
    virtual const char* Title() const = 0;  // in English
    virtual const char* Tab() const = 0;    // the name of its button
    virtual const char* Icon() const = 0;
    virtual void Fill(Box& panel) = 0;
    struct View {
        float heading, nearer = 1;
    };
    virtual View SeenFrom() const = 0;

protected:
    void Redraw() const;
    // Gives up the livery that lies under this key of the preferences, and no other.
    void LetReset(Button& button, std::string key);
    VehicleMod& Vehicle() const;
};

// The garage's screen, between the bars of the menu: a button for each shop, and the open one.
class TruckGarage : public CustomCar, public MenuKit {
public:
    // What the menu sets.
    Ref<VehicleMod> vehicle;
    std::function<void(float heading, float nearer)> lookFrom;
    bool tall = false;

    static float2 Covers(bool tall);  // so much at its left and at its right side

    void OnStart() override;
    void OnDisable() override;

private:
    bool HasVehicle() const override { return bool(vehicle); }
    void Draw() override;
    void OnSwitch() override;
    std::vector<TruckShop*> Shops() const;

    Ref<Box> content, panel;
    Ref<TruckShop> open;
    static inline std::string lastOpen;  // it opens again when the menu is drawn anew
};
