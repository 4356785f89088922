#pragma once

#include <functional>

// Filled in by the game's window. Without one there is nothing to switch.
struct FullScreen {
    static inline std::function<bool()> On;
    static inline std::function<void()> Toggle;
};
