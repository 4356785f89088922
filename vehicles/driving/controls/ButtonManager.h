#pragma once

#include "engine/canvas/Kit.h"

class VehicleLamp;

// The buttons for lamps and horn of whatever is driven. Each shows whether its lamp is on, however
// that came about.
class ButtonManager : public Component {
public:
    static constexpr float2 Size{356, 52};

    static ButtonManager& Add(Box& parent, BoxStyle place);  // as a row of that size

    void InitPlayer(Object* vehicle);

    void OnFrame(float) override;

private:
    Button& AddLamp(
        const char* name, bool VehicleLamp::*on, std::function<void(VehicleLamp&)> press = {});

    struct Lamp {
        Ref<Image> icon;
        bool VehicleLamp::*on;
    };
    std::vector<Lamp> lamps;
    Ref<VehicleLamp> vehicleLamp;
};
