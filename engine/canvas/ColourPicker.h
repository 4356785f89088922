#pragma once

#include "engine/canvas/Control.h"
#include "engine/canvas/Image.h"

// Chooses any colour: from all shades of one hue, and below them from all hues.
class ColourPicker : public Control {
public:
    Event<Colour> OnChange;  // also when the finger lets go of it

    Colour Value() const;
    void SetQuiet(Colour colour);  // raises no event

    void OnStart() override { Paint(); }

private:
    bool Hears(PointerCall call) const override;
    void OnPointer(PointerCall call, const PointerEvent& event) override;
    Rect Shades() const;
    Rect Hues() const;
    void Paint();

    float hue = 0, saturation = 0, brightness = 0;  // shares
    bool turnsHue = false;                          // the press began on the hues
};

ColourPicker& AddColourPicker(
    Box& parent, const BoxStyle& style, Colour colour, std::function<void(Colour)> onChange);
