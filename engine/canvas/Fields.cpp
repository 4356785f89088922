/*
 * Keeps the values of sliders and toggles in step with the boxes and marks that show them. The
 * player's input ends in Set, which leaves storing and showing to SetQuiet and raises OnChange
 * only for a real change.
 */
#include "engine/canvas/Fields.h"

#include <cmath>

// ---- Slider ----

void Slider::Set(float newValue) {
    const float old = value;
    SetQuiet(newValue);
    // Compared after rounding and clamping: with a most of 10, Set(30) tells 10, and a second
    // Set(30) tells nothing.
    if (value != old) OnChange(value);
}

void Slider::SetQuiet(float newValue) {
    value = std::clamp(wholeNumbers ? std::round(newValue) : newValue, least, most);
    ShowValue();
}

void Slider::ShowValue() {
    const float share = most > least ? (value - least) / (most - least) : 0;
    auto stretch = [&](std::string_view part, float from) {
        const Object* object = Owner().Below(part);
        Box* box = object ? object->Get<Box>() : nullptr;
        // The fill reaches from 0 to the share, while the handle has both anchors at the share. A
        // part that is missing is passed over.
        if (box) box->SetAnchors({from, box->AnchorMin().y}, {share, box->AnchorMax().y});
    };
    stretch("Fill", 0);
    stretch("Handle", share);
}

bool Slider::Hears(PointerCall call) const {
    return call == PointerCall::Drag || Control::Hears(call);
}

void Slider::OnPointer(PointerCall call, const PointerEvent& event) {
    if (call != PointerCall::Down && call != PointerCall::Drag) return;
    const Object* handle = Owner().Below("Handle");
    const Box* track = handle && handle->Get<Box>() ? handle->Get<Box>()->Parent() : Get<Box>();
    if (!track) return;
    const Rect area = track->Local();
    // A finger beyond the ends needs no check here, as Set clamps the value.
    Set(Blend(least, most, (track->FromScreen(event.place).x - area.left) / area.Width()));
}

// ---- Toggle ----

void Toggle::Set(bool value) {
    const bool changed = on != value;
    SetQuiet(value);
    if (changed) OnChange(on);
}

void Toggle::SetQuiet(bool value) {
    on = value;
    if (mark) mark->drawn = on;
}

bool Toggle::Hears(PointerCall call) const {
    return call == PointerCall::Click || Control::Hears(call);
}

void Toggle::OnPointer(PointerCall call, const PointerEvent&) {
    if (call == PointerCall::Click) Set(!on);
}
