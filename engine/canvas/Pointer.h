#pragma once

#include "engine/canvas/CanvasPart.h"

#include <functional>

struct PointerEvent {
    int pointer = -1;  // -1, -2, -3 are the mouse's buttons; 0 and up are fingers
    float2 place{0};   // pixels from the lower left
    float2 moved{0};
    float2 pressedAt{0};
    bool dragging = false;
    float notches = 0;  // of the wheel, forward positive
};

// Grab is a press that may become a drag.
enum class PointerCall { Down, Up, Click, Enter, Exit, Grab, BeginDrag, Drag, EndDrag, Wheel };

// A component that listens to pointer events. Each goes to what was hit or to its nearest parent
// that listens to that kind, and there to all listeners.
class PointerListener : public CanvasPart {
public:
    // Asked for Down, Click, Enter, Drag and Wheel. With them come Up, Exit and all of a drag.
    virtual bool Hears(PointerCall call) const = 0;
    virtual void Hear(PointerCall call, const PointerEvent& event) = 0;

    void OnDisable() override;  // what goes away while it is held hears Up at once
};

// Calls for pointer events of one object, which code can add to.
class PointerEvents : public PointerListener {
public:
    using Call = std::function<void(const PointerEvent&)>;
    std::vector<Call> down, up, click, enter, exit, beginDrag, drag, endDrag;
    std::vector<std::function<void(float notches)>> wheel;

private:
    bool Hears(PointerCall call) const override;
    void Hear(PointerCall call, const PointerEvent& event) override;
};

// Who clicks means what he has seen. The second half of a double click reaches only what the first
// one reached, never what has come up in its place.
class Pointer {
public:
    static bool OverCanvas(int pointer = -1);
    static std::vector<Object*> Under(float2 place);  // all elements below a point, topmost first
    static Object* Selected();
    static void Select(Object* object);
    // Something opens over the rest. Unless a click has opened it, all clicks of that moment were
    // meant for what had been there, and go nowhere.
    static void Opened();

    static void Update();     // makes events of this frame's input; comes by itself
    static void PressKeys();  // the same for the buttons that answer to Enter or Escape
};
