#pragma once

#include "engine/canvas/Control.h"

class Box;

// A stick on the screen. Whoever moves asks for its axes by name, as for those of the keys.
class Joystick : public Control {
public:
    static constexpr float Reach = 84;  // canvas units from its middle

    static Joystick& Add(Box& parent, float2 middle);  // counted from the lower left

    static float Axis(std::string_view name);  // "Horizontal" or "Vertical", -1 to 1; else 0

    void OnDisable() override;

private:
    bool Hears(PointerCall call) const override;
    void OnPointer(PointerCall call, const PointerEvent& event) override;
    void Push(float2 to);

    static inline float2 pushed{0};
    Ref<Box> knob;
};
