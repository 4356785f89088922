/*
 * Tries variants of one part on a vehicle and offers the tried one for sale. Changing the vehicle
 * or the part first takes off the preview, then starts from what is fitted. Wanted has something
 * to sell while the tried variant differs from the fitted one, and only its install saves it.
 */
#include "vehicles/shops/PartShop.h"

#include "engine/base/Text.h"
#include "vehicles/parts/VehicleKeys.h"

std::string PartShop::UsualName(const std::string& part, int variant) {
    return Upper(part) + " " + std::to_string(variant);
}

void PartShop::SetPlayer(VehicleMod* newVehicle) {
    // While vehicle is still the old one, or the preview would stay on it.
    Revert();
    vehicle = newVehicle;
    tried = Bought();
}

void PartShop::ShowModList(std::string newPart) {
    Revert();
    part = std::move(newPart);
    tried = Bought();
}

std::vector<int> PartShop::ForSale() const {
    std::vector<int> variants = vehicle ? vehicle->Variants(part) : std::vector<int>();
    std::erase(variants, 0);
    return variants;
}

int PartShop::Bought() const {
    return vehicle ? VehicleKeys::Fitted(part, vehicle->VehicleID) : 0;
}

void PartShop::Try(int variant) {
    if (!vehicle) return;
    tried = variant;
    vehicle->PreviewVariant(part, variant);
}

void PartShop::Remove() {
    if (!vehicle) return;
    vehicle->RemoveVariant(part, Bought());
    tried = 0;
}

void PartShop::Revert() {
    if (vehicle) vehicle->ResetPreviewMods();
    tried = Bought();
}

std::optional<Purchase> PartShop::Wanted() const {
    if (!vehicle || tried == Bought()) return {};
    const int64_t price = priceOf(part);
    // Holds copies, so it fits what was offered even if the shop has moved on to another part or
    // vehicle.
    const auto install = [part = part, variant = tried, id = vehicle->VehicleID, price](
                             Purchase::Paid how) {
        VehicleKeys::Fit(part, variant, id);
        Purchase::Report("modification", part + "_" + std::to_string(variant), how, price);
        return true;
    };
    return Purchase{nameOf(part, tried), "modification", price, install};
}
