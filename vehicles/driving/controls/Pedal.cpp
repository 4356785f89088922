#include "vehicles/driving/controls/Pedal.h"

#include "engine/canvas/Image.h"

void Pedal::Press(float amount) {
    if (amount == pressed) return;
    pressed = amount;
    shown->SetFill(amount);
    OnChange(amount);
}

bool Pedal::Hears(PointerCall call) const {
    return call == PointerCall::Drag || Control::Hears(call);
}

void Pedal::OnPointer(PointerCall call, const PointerEvent& event) {
    constexpr float None = 0.12f, Full = 0.8f;  // of its height
    const bool mouse = event.pointer < 0;
    if (call == PointerCall::Down || call == PointerCall::Drag) {
        const Rect area = Get<Box>()->Local();
        const float height = (Get<Box>()->FromScreen(event.place).y - area.bottom) / area.Height();
        Press(Clamp01((height - None) / (Full - None)));
    } else if (call == PointerCall::Up && !(mouse && staysForMouse)) {
        Press(0);
    }
}
