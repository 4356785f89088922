#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"
#include "engine/canvas/ColourPicker.h"
#include "vehicles/parts/VehicleMod.h"

// The colour of the wheels. It is seen on them while one still chooses.
class RimsPanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "Rim color"; }
    const char* Icon() const override { return "ikon_velg"; }
    void Enter() override;
    void Leave() override;
    void Fill(Box& panel) override;

private:
    std::string Saved() const;
    VehicleMod* Mods() const;
    void TryOn(Colour colour);
    Purchase Wanted() const;

    std::string chosen;  // "#7C7C7C"
    Ref<ColourPicker> picker;
};
