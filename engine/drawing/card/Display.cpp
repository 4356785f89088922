// Apart from all others, since the window system's headers define words such as None and Success.
#include "engine/drawing/card/Display.h"

#include <GL/glx.h>

bool HasDisplay() {
    // Stays open until the game ends. Some display servers start afresh when their last guest goes,
    // and whoever knocks meanwhile, as the graphics library would, is turned away.
    static Display* display = nullptr;
    if (!display) display = XOpenDisplay(nullptr);
    return display && glXQueryExtension(display, nullptr, nullptr);
}
