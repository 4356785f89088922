// Apart from all others, since the window system's headers define words such as None and Success.
#include "engine/drawing/card/Display.h"

#include <GL/glx.h>

bool HasDisplay() {
    Display* display = XOpenDisplay(nullptr);
    if (!display) return false;
    const bool draws = glXQueryExtension(display, nullptr, nullptr);
    XCloseDisplay(display);
    return draws;
}
