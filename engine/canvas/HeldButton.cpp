/*
 * Repeats the press of a held step button: OnFrame remembers its name when a lone finger lands,
 * then presses the button of that name under the finger each time the wait runs out.
 */
#include "engine/canvas/HeldButton.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Button.h"
#include "engine/device/Input.h"

namespace {

constexpr float FirstSeconds = 0.45f, NextSeconds = 0.09f;

Button* Stepper(float2 place) {
    const std::vector<Object*> under = Pointer::Under(place);
    for (Object* at = under.empty() ? nullptr : under.front(); at; at = at->Parent()) {
        if (Button* button = at->Get<Button>())
            return at->name == "Btn_+" || at->name == "Btn_-" ? button : nullptr;
    }
    return nullptr;
}

}  // namespace

void HeldButton::OnFrame(float) {
    const auto fingers = Input::Fingers();
    if (fingers.size() != 1 || fingers[0].state == Touch::State::Ended) return name.clear();
    Button* button = Stepper(fingers[0].place);
    if (fingers[0].state == Touch::State::Began) {
        name = button ? button->Owner().name : "";
        wait = FirstSeconds;
        return;
    }
    if (name.empty() || (wait -= Clock::RealFrameTime()) > 0) return;
    wait = NextSeconds;
    // Off the button the waits run on without a press, and sliding back onto it resumes them.
    if (button && button->Owner().name == name) button->Press();
}
