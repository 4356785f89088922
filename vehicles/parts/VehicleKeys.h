#pragma once

#include "engine/base/Preferences.h"

// What was fitted to a vehicle in a garage lies in the preferences, under keys that end in the
// vehicle's number. The driving mode and the bus company share them.
//
// A part comes in variants: 0 is the one the vehicle is built with, the others are bought.
namespace VehicleKeys {

constexpr int MaxVariant = 40;  // 0 to 39: more than any part has
constexpr int Bought = 3;       // the value of a variant's key

inline std::string Selected(const std::string& part, int vehicle) {
    return part + "_Selected_" + std::to_string(vehicle);
}
inline std::string Variant(const std::string& part, int variant, int vehicle) {
    return part + "_v" + std::to_string(variant) + "_" + std::to_string(vehicle);
}
// The variant that is bought and chosen; 0 if the part is as it was built.
inline int Fitted(const std::string& part, int vehicle) {
    const int variant = Preferences::GetInt(Selected(part, vehicle), -1);
    const bool owned = variant > 0 &&
                       Preferences::GetInt(Variant(part, variant, vehicle)) == Bought;
    return owned ? variant : 0;
}
// Buys and chooses a variant. The one that was there is gone.
inline void Fit(const std::string& part, int variant, int vehicle) {
    for (int each = 1; each < MaxVariant; ++each)
        Preferences::Delete(Variant(part, each, vehicle));
    Preferences::SetInt(Variant(part, variant, vehicle), Bought);
    Preferences::SetInt(Selected(part, vehicle), variant);
    Preferences::Save();
}

inline std::string RimsColor(int vehicle) {
    return "RimsColor" + std::to_string(vehicle);
}
// A place in the catalogue each.
inline std::string ModelRims(int vehicle) {
    return "ModelRims" + std::to_string(vehicle);
}
inline std::string LiveryReady(int vehicle) {
    return "LiveryReady" + std::to_string(vehicle);
}
// The path of a picture of the player's own.
inline std::string Livery(int vehicle) {
    return "Livery" + std::to_string(vehicle);
}
constexpr const char* Username = "Username";  // what stands on number plates

// Each with the number right behind it.
constexpr const char* Suspension[] = {"SetupWheel", "TravelFront", "TravelRear", "OffsetFront",
    "OffsetRear", "CamberFront", "CamberRear"};

}  // namespace VehicleKeys
