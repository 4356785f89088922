#pragma once

#include "engine/canvas/Box.h"
#include "engine/drawing/QuadList.h"

// Boxes, texts and buttons for a look behind the scenes, in pixels from the lower left. They are
// there for one frame: draw them in OnDebugDraw.
class DebugBoxes {
public:
    static void Box(const Rect& place, Colour colour);
    static void Text(
        const Rect& place, std::string_view text, int size = 16, Colour colour = {1, 1, 1, 1});
    // Answers whether it has just been pressed.
    static bool Button(const Rect& place, std::string_view text, int size = 16,
        Colour colour = {0.2f, 0.25f, 0.35f, 1});

    static const QuadList& Quads();  // of this frame
};
