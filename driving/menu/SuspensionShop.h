#pragma once

#include "driving/menu/TruckGarage.h"
#include "vehicles/driving/VehicleSuspension.h"

// How a truck stands: how far its wheels lean, how high it is and how far they stand out. The truck
// follows each slider at once.
class SuspensionShop : public TruckShop {
public:
    // TX
    const char* Title() const override { return "Suspension"; }
    const char* Tab() const override { return "Suspension"; }
    const char* Icon() const override { return "Corva/UI/ikon_suspensi"; }
    View SeenFrom() const override;
    void Enter() override;
    void Leave() override { Enter(); }
    void Fill(Box& panel) override;
    std::optional<Purchase> Wanted() const override;

private:
    struct Tuning;
    static const Tuning Tunings[];
    void AddTuning(
        Box& place, const Tuning& tuning, float VehicleSuspension::*value, std::string end);
    VehicleSuspension& Truck() const;

    bool isPreviewing = false;
};
