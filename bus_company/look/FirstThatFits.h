#pragma once

#include "engine/canvas/Text.h"

#include <initializer_list>

// Shows the first of these that is no longer than that, or else the last: begin with the longest.
inline void FirstThatFits(Text& text, float room, std::initializer_list<std::string> choices) {
    for (const std::string& each : choices) {
        text.Set(each);
        if (text.WidthUnwrapped() <= room) return;
    }
}
