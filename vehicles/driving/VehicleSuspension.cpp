#include "vehicles/driving/VehicleSuspension.h"

#include "engine/base/Preferences.h"
#include "engine/physics/Vehicle.h"
#include "vehicles/driving/StandingWheels.h"
#include "vehicles/parts/VehicleMod.h"

namespace {

// Each with the vehicle's number right behind it.
constexpr std::pair<const char*, float VehicleSuspension::*> Values[] = {
    {"CamberFront", &VehicleSuspension::CamberFront},
    {"CamberRear", &VehicleSuspension::CamberRear},
    {"TravelFront", &VehicleSuspension::TravelFront},
    {"TravelRear", &VehicleSuspension::TravelRear},
    {"OffsetFront", &VehicleSuspension::OffsetFront},
    {"OffsetRear", &VehicleSuspension::OffsetRear},
};

}  // namespace

int VehicleSuspension::VehicleID() const {
    const auto* mods = Get<VehicleMod>();
    return mods ? mods->VehicleID : -1;
}

void VehicleSuspension::OnCreate() {
    if (Preferences::Has("SetupWheel" + std::to_string(VehicleID()))) LoadPrefs();
    ApplySuspension();
}

void VehicleSuspension::LoadPrefs() {
    for (const auto& [key, value] : Values)
        this->*value = Preferences::GetFloat(key + std::to_string(VehicleID()));
}

void VehicleSuspension::SavePrefs() const {
    const std::string id = std::to_string(VehicleID());
    Preferences::SetInt("SetupWheel" + id, 1);
    for (const auto& [key, value] : Values)
        Preferences::SetFloat(key + id, this->*value);
    Preferences::Save();
}

void VehicleSuspension::ApplySuspension() {
    const Chassis::Stance front{-TravelFront, OffsetFront, CamberFront},
        rear{-TravelRear, OffsetRear, CamberRear};
    if (auto* vehicle = Get<Vehicle>()) vehicle->SetStance(front, rear);
    if (auto* onShow = Get<StandingWheels>()) onShow->SetStance(front, rear);
}
