/*
 * Keeps a list of actions and, while the button can be pressed, runs them in the order they were
 * added, on a click or a call of Press.
 */
#include "engine/canvas/Button.h"

#include "engine/base/Log.h"

void Button::OnClick(std::function<void()> action) {
    if (action) actions.push_back(std::move(action));
}

void Button::RemoveActions() {
    // The first built actions stay. Without min, resize would fill a shorter list up with empty
    // functions.
    actions.resize(std::min(actions.size(), built));
}

void Button::Press() {
    if (!CanPress()) return;
    Pointer::Select(&Owner());
    // A copy, since an action may remove actions or the button.
    for (const auto& action : std::vector(actions)) {
        // An action that throws is logged and does not keep the later ones from running.
        try {
            action();
        } catch (...) {
            Log::Thrown("Button " + Owner().name);
        }
    }
}

bool Button::Hears(PointerCall call) const {
    return call == PointerCall::Click || Control::Hears(call);
}

void Button::OnPointer(PointerCall call, const PointerEvent&) {
    if (call == PointerCall::Click) Press();
}
