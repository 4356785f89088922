#pragma once

#include "engine/base/Event.h"

// Filled in by the game's window. Without one there is nothing to switch.
struct FullScreen {
    static inline std::function<bool()> On;
    static inline std::function<void()> Toggle;
    static inline Event<> Changed;  // by whatever means: F11, a button or the desktop
};
