#include "vehicles/driving/VehicleSuspension.h"

#include "engine/base/Preferences.h"
#include "engine/physics/Vehicle.h"
#include "vehicles/parts/VehicleMod.h"

int VehicleSuspension::VehicleID() const {
    const auto* mods = Get<VehicleMod>();
    return mods ? mods->VehicleID : -1;
}

void VehicleSuspension::OnCreate() {
    if (Preferences::Has("SetupWheel" + std::to_string(VehicleID()))) LoadPrefs();
    ApplySuspension();
}

void VehicleSuspension::LoadPrefs() {
    const std::string id = std::to_string(VehicleID());
    CamberFront = Preferences::GetFloat("CamberFront" + id);
    CamberRear = Preferences::GetFloat("CamberRear" + id);
    TravelFront = Preferences::GetFloat("TravelFront" + id);
    TravelRear = Preferences::GetFloat("TravelRear" + id);
    OffsetFront = Preferences::GetFloat("OffsetFront" + id);
    OffsetRear = Preferences::GetFloat("OffsetRear" + id);
}

void VehicleSuspension::ApplySuspension() {
    if (auto* vehicle = Get<Vehicle>())
        vehicle->SetStance(
            {-TravelFront, OffsetFront, CamberFront}, {-TravelRear, OffsetRear, CamberRear});
}
