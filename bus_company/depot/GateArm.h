#pragma once

#include "bus_company/depot/yard/Mover.h"
#include "engine/objects/Object.h"

// The barrier across a gate. It lies over the lane along its own x, and rises for buses.
class GateArm : public Component {
public:
    Leg::Exit exit = Leg::Exit::None;  // none: here they come in

    void Show(const Movers& buses, float dt);

private:
    bool SomebodyComes(const Movers& buses, float dt) const;

    float open = 0;  // from 0 to 1
};
