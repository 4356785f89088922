#pragma once

#include "engine/physics/Vehicle.h"

class btTypedConstraint;

// Rests on its truck by a pin, about which it turns and nods, but does not lean. It must stand
// behind the truck before it starts, and comes back there when it has been switched off.
class Trailer : public Chassis {
public:
    static constexpr int Order = 95;

    Trailer(const VehicleFigures& figures, Ref<Vehicle> truck, float3 pin);
    ~Trailer() override;

    Vehicle* Truck() const { return truck.Get(); }  // none once it is gone

    // Puts it straight behind the truck. It does so by itself as soon as time passes.
    void Couple();

    void OnPhysics(float dt) override;
    void OnDisable() override;

private:
    void LeanOnTruck();

    Ref<Vehicle> truck;
    const float3 pin;                  // in its own space
    std::optional<float3> fifthWheel;  // where the pin rests, in the truck's
    std::unique_ptr<btTypedConstraint> joint;
};
