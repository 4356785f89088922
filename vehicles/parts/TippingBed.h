#pragma once

#include "engine/objects/Object.h"

// Tips a load bed about its rear edge. The vehicle's part "Tub" is the bed, "Gate" below it the
// wall that swings open at its back, and "Ram" lifts it.
class TippingBed : public Component {
public:
    // In the vehicle's space, while the bed lies.
    float3 hinge{0}, gateHinge{0}, ramFoot{0}, ramHead{0};
    std::vector<Ref<Object>> riders;  // other parts that move with the bed
    float most = 46;                  // degrees
    float seconds = 2.6f;             // for all the way

    void OnStart() override { Show(); }

    Routine Raise() { return Tip(most); }
    Routine Lower() { return Tip(0); }
    Object& Tub() const { return *Owner().Child("Tub"); }

private:
    Routine Tip(float to);
    void Show();

    float tipped = 0;  // degrees
};
