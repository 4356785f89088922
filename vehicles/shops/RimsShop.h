#pragma once

#include "vehicles/parts/VehicleMod.h"
#include "vehicles/shops/BuyPopup.h"

// Sells rims and their colour, each by itself.
class RimsShop {
public:
    bool useRimsModel = true;  // off: only colours are sold
    int64_t rimsModelPrice = 7'000, rimsColorPrice = 3'000;

    void SetPlayer(VehicleMod* newVehicle);
    void Open();  // the picker begins with the colour that the rims have

    int Model() const { return model; }  // in the catalogue; -1 as they were built
    Colour Color() const;
    void TryModel(int number);
    void TryColour(Colour colour);
    bool OwnsModel() const { return SavedModel() >= 0; }
    bool OwnsColour() const;
    void ResetRims();    // as they were built, for nothing; their colour stays
    void ResetColour();  // and this one leaves the model
    void Revert();
    std::optional<Purchase> Wanted() const;

private:
    int SavedModel() const;
    std::string SavedColour() const;

    Ref<VehicleMod> vehicle;
    int model = -1;
    std::string colour = Steel;
    bool triesModel = false;
    int touches = 0;  // of the picker since it opened: the first one only shows the colour

    static constexpr const char* Steel = "#7C7C7C";
};
