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
    float middle = 0;
    for (const Ref<Wheel>& wheel : bus.Wheels())
        middle += wheel->Owner().LocalPosition().z / float(bus.Wheels().size());
    for (const Ref<Wheel>& wheel : bus.Wheels()) {
        float3 hub = wheel->Owner().LocalPosition();
        const bool front = hub.z > middle;
        hub.x += (hub.x < 0 ? -1 : 1) * (front ? stance.offsetFront : stance.offsetRear);
        hub.y += front ? stance.travelFront : stance.travelRear;
        wheel->Owner().SetLocalPosition(hub);
    }
}
