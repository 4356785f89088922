#pragma once

#include "vehicles/parts/VehicleMod.h"
#include "vehicles/shops/BuyPopup.h"

// Sells the variants of a vehicle's parts, one part at a time. Of each part a vehicle has one:
// buying another gives back the one that was there.
class PartShop {
public:
    std::function<int64_t(const std::string& part)> priceOf = [](const std::string&) {
        return 5'000;
    };
    std::function<std::string(const std::string& part, int variant)> nameOf = UsualName;

    void SetPlayer(VehicleMod* newVehicle);  // the part stays, what was tried on goes
    void ShowModList(std::string newPart);
    const VehicleMod* Vehicle() const { return vehicle.Get(); }
    const std::string& Part() const { return part; }
    std::vector<int> ForSale() const;  // without the one that the vehicle is built with
    int Bought() const;                // 0 if none is
    int Tried() const { return tried; }

    void Try(int variant);
    void Remove();  // gives back what was bought; nothing is refunded
    void Revert();
    std::optional<Purchase> Wanted() const;

private:
    static std::string UsualName(const std::string& part, int variant);  // "SPOILER 2"

    Ref<VehicleMod> vehicle;
    std::string part;
    int tried = 0;  // or what was bought
};
