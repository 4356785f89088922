#pragma once

#include "engine/canvas/Control.h"

// Pressed and released without a drag. It makes no sound of its own.
class Button : public Control {
public:
    // These keys press it, too, wherever a click would reach it.
    bool onEnter = false, onEscape = false;
    // For what spends: of a double click only the first press counts, even if the next row's button
    // lies there by then.
    bool once = false;

    void OnClick(std::function<void()> action);  // kept by RemoveActions while a scene is built
    void RemoveActions();                        // those added by code later
    void Press();                                // as a finger would

    void OnCreate() override { built = actions.size(); }

private:
    bool Hears(PointerCall call) const override;
    void OnPointer(PointerCall call, const PointerEvent&) override;

    std::vector<std::function<void()>> actions;
    size_t built = 0;  // so many of them came with the scene
};
