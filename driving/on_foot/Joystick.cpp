/*
 * Draws a round stick on the canvas and turns the finger's place into two axes. Touches go through
 * Push, which keeps the value and the knob together; the value is static, so whoever asks Axis
 * needs no stick at hand, and several sticks would share it.
 */
#include "driving/on_foot/Joystick.h"

#include "engine/canvas/Box.h"
#include "engine/canvas/Image.h"

Joystick& Joystick::Add(Box& parent, float2 middle) {
    constexpr float Size = 232, Knob = 96;
    constexpr Colour Ground{0.043f, 0.086f, 0.19f, 0.62f}, Rim{0.62f, 0.69f, 0.8f, 0.55f};
    const auto round = [](Box& in, const char* name, float size, Colour colour) -> Box& {
        return in.Add({.name = name,
            .anchor = {0.5f, 0.5f},
            .size = float2(size),
            .color = colour,
            .corner = size / 2});
    };
    Box& rim = parent.Add({.name = "Joystick",
        .anchor = {0, 0},
        .pivot = float2(0.5f),
        .pos = middle,
        .size = float2(Size),
        .color = Rim,
        .corner = Size / 2});
    // Neither disc takes touches, so they reach the rim, which carries the Joystick.
    round(rim, "Ground", Size - 4, Ground.WithAlpha(0.85f)).Get<Image>()->takesTouches = false;
    Box& knob = round(rim, "Knob", Knob, {0.95f, 0.71f, 0.19f, 0.92f});
    knob.Get<Image>()->takesTouches = false;
    auto& stick = rim.Owner().Add<Joystick>();
    stick.tints = ButtonTints::None();
    stick.knob = knob;
    return stick;
}

float Joystick::Axis(std::string_view name) {
    return name == "Horizontal" ? pushed.x : name == "Vertical" ? pushed.y : 0;
}

void Joystick::OnDisable() {
    Control::OnDisable();
    // The push outlives the stick, so without this he would walk on when the controls vanish under
    // a finger.
    Push(float2(0));
}

bool Joystick::Hears(PointerCall call) const {
    return call == PointerCall::Drag || Control::Hears(call);
}

void Joystick::OnPointer(PointerCall call, const PointerEvent& event) {
    if (call == PointerCall::Down || call == PointerCall::Drag)
        Push(Get<Box>()->FromScreen(event.place) / Reach);
    else if (call == PointerCall::Up)
        Push(float2(0));
}

void Joystick::Push(float2 to) {
    // Inside the circle the push stays as it is, and beyond it only the direction counts: (1, 1)
    // becomes about (0.71, 0.71). The lower bound of 1 also keeps a centred finger from dividing
    // by zero.
    pushed = to / std::max(glm::length(to), 1.0f);
    if (knob) knob->SetPos(pushed * Reach);
}
