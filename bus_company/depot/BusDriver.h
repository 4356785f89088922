#pragma once

#include "bus_company/depot/yard/Mover.h"
#include "engine/objects/Object.h"

// Somebody sits behind the steering wheel while the bus drives, and turns it.
class BusDriver : public Component {
public:
    void OnCreate() override;
    void Show(const Mover& bus);  // in each frame
    bool inHisEyes = false;       // the player looks through them, and sees only arms and legs

private:
    Ref<Object> driver, wheel;
    bool shines = true;
    quat straight{1, 0, 0, 0};  // the wheel while driving straight on
};
