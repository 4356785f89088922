/*
 * Tries on rims and a rim colour, and offers one of the two at a time. The fields hold what is
 * tried, the preferences what was bought; Wanted compares them, and its install writes the new
 * value. Revert loads the saved rims and lets Open fill the fields from what is saved.
 */
#include "vehicles/shops/RimsShop.h"

#include "vehicles/parts/VehicleKeys.h"

int RimsShop::SavedModel() const {
    return vehicle ? Preferences::GetInt(VehicleKeys::ModelRims(vehicle->VehicleID), -1) : -1;
}

std::string RimsShop::SavedColour() const {
    return vehicle ? Preferences::GetText(VehicleKeys::RimsColor(vehicle->VehicleID), Steel)
                   : Steel;
}

Colour RimsShop::Color() const {
    return ReadColour(colour).value_or(*ReadColour(Steel));
}

void RimsShop::SetPlayer(VehicleMod* newVehicle) {
    Revert();
    vehicle = newVehicle;
    // Revert has filled the fields from the old vehicle; this reads the new one.
    Open();
}

void RimsShop::Open() {
    model = SavedModel();
    colour = SavedColour();
    triesModel = false;
    touches = 0;
}

void RimsShop::TryModel(int number) {
    if (!useRimsModel || !vehicle) return;
    model = number;
    triesModel = true;
    // The picker starts counting again, so one touch after choosing a model still leaves the model
    // on offer.
    touches = 0;
    vehicle->ApplyRimModel(number);
}

void RimsShop::TryColour(Colour now) {
    if (!vehicle) return;
    colour = VehicleMod::Written(now);
    // From the second touch on the colour is on offer instead of the model.
    if (++touches > 1) triesModel = false;
    vehicle->SetRimsColor(now, false);
}

bool RimsShop::OwnsColour() const {
    return vehicle && Preferences::Has(VehicleKeys::RimsColor(vehicle->VehicleID));
}

void RimsShop::ResetRims() {
    if (!vehicle) return;
    Preferences::Delete(VehicleKeys::ModelRims(vehicle->VehicleID));
    Preferences::Save();
    // Only after the deletion, so that the fields take over the state without a saved model.
    Revert();
}

void RimsShop::ResetColour() {
    if (!vehicle) return;
    Preferences::Delete(VehicleKeys::RimsColor(vehicle->VehicleID));
    Preferences::Save();
    Revert();
}

void RimsShop::Revert() {
    if (vehicle) vehicle->LoadRims();
    Open();
}

std::optional<Purchase> RimsShop::Wanted() const {
    if (!vehicle) return {};
    const int id = vehicle->VehicleID;
    const auto report = [](const char* what, const std::string& item, Purchase::Paid how,
                            int64_t price) {
        // Writes out what install has just set, so the order in each install matters.
        Preferences::Save();
        Purchase::Report(what, item, how, price);
        return true;
    };
    if (triesModel) {
        if (model == SavedModel()) return {};
        const auto install = [=, number = model, price = rimsModelPrice](Purchase::Paid how) {
            Preferences::SetInt(VehicleKeys::ModelRims(id), number);
            return report("rims_model", "rims_" + std::to_string(number), how, price);
        };
        // Models count from 0 in the catalogue and from 1 for the player: model 1 is offered as
        // "2".
        return Purchase{std::to_string(model + 1), "rims_model", rimsModelPrice, install};
    }
    // Two touches that end on the saved colour offer nothing either.
    if (touches < 2 || colour == SavedColour()) return {};
    const auto install = [=, chosen = colour, price = rimsColorPrice](Purchase::Paid how) {
        Preferences::SetText(VehicleKeys::RimsColor(id), chosen);
        return report("rims_color", chosen, how, price);
    };
    return Purchase{colour, "rims_color", rimsColorPrice, install};
}
