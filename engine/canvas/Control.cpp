/*
 * Decides what a control hears and how it is tinted. Hear first notes whether it is hovered and
 * held, which Tint reads when the canvas is painted, and only then asks CanPress whether OnPointer
 * may know of the call.
 */
#include "engine/canvas/Control.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Painter.h"

bool Control::CanPress() const {
    if (!Working() || !interactable) return false;
    for (const Object* at = &Owner(); at; at = at->Parent()) {
        const Group* group = at->Get<Group>();
        if (!group || !group->Working()) continue;
        // Asked before ignoresParents, which frees a group from those above it but not from its
        // own setting.
        if (!group->interactable) return false;
        if (group->ignoresParents) return true;
    }
    return true;
}

// owesUp stays as it is, so a press that was told can still get its Up.
void Control::OnDisable() {
    hovered = held = false;
    PointerListener::OnDisable();
}

bool Control::Hears(PointerCall call) const {
    return call == PointerCall::Down || call == PointerCall::Enter;
}

void Control::Hear(PointerCall call, const PointerEvent& event) {
    if (event.pointer < -1) return;
    if (call == PointerCall::Down || call == PointerCall::Up) held = call == PointerCall::Down;
    if (call == PointerCall::Enter || call == PointerCall::Exit)
        hovered = call == PointerCall::Enter;
    if (Box* box = Get<Box>()) box->Touch();
    // A control that is disabled between Down and Up still hears Up, as the press is owed its end;
    // the exchange settles that once.
    const bool ends = call == PointerCall::Up && std::exchange(owesUp, false);
    if (!ends && !CanPress()) return;
    owesUp |= call == PointerCall::Down;
    OnPointer(call, event);
}

float4 Control::Tint(bool allowed, bool& fading) {
    const Colour& wanted = !allowed || !interactable         ? tints.disabled
                           : held && hovered                 ? tints.pressed
                           : hovered                         ? tints.highlighted
                           : Pointer::Selected() == &Owner() ? tints.selected
                                                             : tints.normal;
    const float4 target = AsFloat4(wanted);
    const double now = Clock::RealTime();
    if (to.x < 0) from = to = target;  // a new one starts as it is

    const float share = tints.fadeSeconds > 0
                            ? static_cast<float>(now - fadeStart) / tints.fadeSeconds
                            : 1;
    const float4 shown = Blend(from, to, share);
    // A fade that is turned round starts from the tint now shown: after 0.05 of 0.1 seconds from 1
    // to 0.78 it is at 0.89, and goes back from there without a jump.
    if (to != target) {
        from = shown;
        to = target;
        fadeStart = now;
    }
    fading |= shown != to;
    return shown;
}
