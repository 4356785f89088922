#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"
#include "engine/canvas/ColourPicker.h"
#include "vehicles/shops/RimsShop.h"

// The colour of the wheels. It is seen on them while one still chooses.
class RimsPanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "Rim color"; }
    const char* Tab() const override { return "RimsColor"; }
    const char* Icon() const override { return "ikon_velg"; }
    void OnCreate() override;
    void Enter() override;
    void Leave() override { shop.Revert(); }
    void Fill(Box& panel) override;
    float Height() const override { return 338; }
    std::optional<float> SeenFrom() const override { return FromTheSide; }
    std::optional<Purchase> Wanted() const override;

private:
    RimsShop shop;
};
