#include "bus_company/test_drive/RideHeight.h"

#include "bus_company/bodywork/CorvaSuspension.h"
#include "engine/physics/Vehicle.h"

void SetRideHeight(Vehicle& bus, int vehicleId) {
    if (!CorvaSuspension::Has(vehicleId)) return;
    const CorvaSuspension::Stance stance = CorvaSuspension::Read(vehicleId);
    // What only looks lowered in the yard is lowered by its springs here.
    if (auto* look = bus.Get<CorvaSuspension>()) {
        CorvaSuspension::Set(bus.Owner(), {});
        look->SetEnabled(false);
    }
    bus.SetStance({stance.travelFront, stance.offsetFront}, {stance.travelRear, stance.offsetRear});
}
