#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Event.h"
#include "engine/canvas/Pointer.h"

struct ButtonTints {
    Colour normal{1, 1, 1, 1}, highlighted{0.96f, 0.96f, 0.96f, 1}, pressed{0.78f, 0.78f, 0.78f, 1},
        selected{0.96f, 0.96f, 0.96f, 1}, disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float fadeSeconds = 0.1f;

    static constexpr ButtonTints None() {
        const Colour same{1, 1, 1, 1};
        return {same, same, same, same, same};
    }
};

// What the player can press or write into: buttons, sliders, toggles, input fields. Its state shows
// as a tint of the graphic beside it.
class Control : public PointerListener {
public:
    ButtonTints tints;
    Setting<bool> interactable = true;

    bool CanPress() const;  // interactable, and so are all groups above

    // For listeners that are to live as long as this widget.
    void Keep(Subscription listener) { listeners.push_back(std::move(listener)); }

    void OnDisable() override;
    void Join(CanvasParts& parts) override { parts.control = this; }

protected:
    bool Hears(PointerCall call) const override;
    // By a finger or the left button, and only while it can be pressed. Whoever has heard Down hears
    // Up in any case.
    virtual void OnPointer(PointerCall, const PointerEvent&) {}

private:
    friend class CanvasPainter;
    friend class Pointer;

    void Hear(PointerCall call, const PointerEvent& event) final;
    virtual void OnSelected(bool) {}
    // The tint of this moment. `fading` becomes true while it is on its way to another one.
    float4 Tint(bool allowed, bool& fading);

    std::vector<Subscription> listeners;
    bool hovered = false, held = false;
    bool owesUp = false;  // has told of a press, not yet of its end
    float4 from{-1}, to{-1};  // the fade under way
    double fadeStart = 0;
};
