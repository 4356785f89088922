#include "people/Joystick.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Pointer.h"
#include "engine/device/Device.h"

#include <algorithm>

namespace {

float2 AtMostOne(float2 push) {
    return push / std::max(glm::length(push), 1.0f);
}

}  // namespace

float2 Farther(float2 stick, float2 keys) {
    return AtMostOne(glm::length(keys) > glm::length(stick) ? keys : stick);
}

bool OverButton(float2 place) {
    return std::ranges::any_of(
        Pointer::Under(place), [](const Object* each) { return each->Above<Button>() != nullptr; });
}

bool Joystick::Take(const Touch& finger) {
    const float2 edge = area * float2(Device::Now().screen);
    const bool begins = finger.state == Touch::State::Began;
    if (begins && !holder && finger.place.x < edge.x && finger.place.y < edge.y &&
        !OverButton(finger.place))
        holder = finger.id;
    if (holder != finger.id) return false;
    if (finger.state == Touch::State::Ended || finger.state == Touch::State::Cancelled) {
        Release();
    } else {
        const auto* ground = Get<Box>();
        Push((ground->FromScreen(finger.place) - ground->Local().Centre()) / reach);
    }
    return true;
}

void Joystick::TakeAny() {
    for (const Touch& finger : Input::Fingers())
        Take(finger);
}

// While the world stands still, nobody may have handed it the end of its finger.
void Joystick::OnFrame(float) {
    if (holder && !std::ranges::count(Input::Fingers(), *holder, &Touch::id)) Release();
}

void Joystick::Push(float2 to) {
    pushed = AtMostOne(to);
    if (knob) knob->SetPos(pushed * knobReach);
}

void Joystick::Release() {
    holder.reset();
    Push(float2(0));
}

float Joystick::Axis(std::string_view name) const {
    return name == "Horizontal" ? pushed.x : name == "Vertical" ? pushed.y : 0;
}
