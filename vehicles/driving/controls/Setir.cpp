#include "vehicles/driving/controls/Setir.h"

#include "engine/canvas/Box.h"
#include "engine/canvas/Canvas.h"

namespace {

constexpr float FreeDegrees = 40;  // that it returns by in each frame
constexpr float DeadRadius = 5;    // about its centre, where a finger has no direction
constexpr float RestingOpacity = 0.62f;

float AngleOf(float2 fromCentre) {
    return glm::degrees(std::atan2(fromCentre.x, fromCentre.y));
}

}  // namespace

float Setir::GetInput() {
    return std::nearbyint(wheelAngle / maxAngle * 1000) / 1000;
}

void Setir::OnCreate() {
    auto& events = Owner().Add<PointerEvents>();
    events.down.push_back([this](const PointerEvent& event) { Hold(event); });
    events.drag.push_back([this](const PointerEvent& event) { finger = event.place; });
    events.up.push_back([](const PointerEvent&) { heldByPlayer = false; });
}

// The centre is asked for anew each time: the wheel moves with the window.
float2 Setir::FromCentre(float2 place) const {
    return Get<Box>()->FromScreen(place);
}

void Setir::Hold(const PointerEvent& event) {
    constexpr float ByMouse = 3;
    heldByPlayer = true;
    gain = event.pointer < 0 ? ByMouse : 1;
    finger = event.place;
    fingerAngle = AngleOf(FromCentre(finger));
}

void Setir::TurnWith(float2 place) {
    const float2 from = FromCentre(place);
    const float angle = AngleOf(from), turned = AngleBetween(fingerAngle, angle);
    if (glm::length(from) > DeadRadius)
        wheelAngle = std::clamp(wheelAngle + turned * gain, -maxAngle, maxAngle);
    fingerAngle = angle;
}

void Setir::OnFrame(float) {
    if (heldByPlayer)
        TurnWith(finger);
    else if (externalControl)
        wheelAngle = std::clamp(externalAngle, -maxAngle, maxAngle);
    else
        wheelAngle = MoveTowards(wheelAngle, 0, FreeDegrees);
    look->SetTurn(-wheelAngle);
    look->Get<Group>()->opacity = heldByPlayer ? 1 : RestingOpacity;
}
