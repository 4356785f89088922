#pragma once

#include "engine/canvas/Control.h"

class Image;

// A pedal on the screen: the higher up it is pressed, the harder. A finger lets it go again. The
// mouse is needed at the steering wheel, so a pedal may stay as the mouse has left it.
class Pedal : public Control {
public:
    bool staysForMouse = false;
    Ref<Image> shown;  // fills from below as it is pressed
    Event<float> OnChange;

    float Pressed() const { return pressed; }
    void Press(float amount);

private:
    bool Hears(PointerCall call) const override;
    void OnPointer(PointerCall call, const PointerEvent& event) override;

    float pressed = 0;
};
