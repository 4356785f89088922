#pragma once

#include "bus_company/depot/yard/Mover.h"
#include "engine/objects/Object.h"

// Who stands beside a bus: its conductor while the door is open, and a mechanic under a sign while
// it is repaired.
class BusAttendants : public Component {
public:
    void Show(const Mover& bus);  // in each frame

    void OnDisable() override;
    void OnDestroy() override;

private:
    void ShowConductor(const Mover& bus);
    void ShowMechanic(const Mover& bus);

    // They stand on the ground, not on the bus.
    Ref<Object> conductor, mechanic, sign;
};
