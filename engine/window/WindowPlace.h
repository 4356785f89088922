#pragma once

#include "engine/base/Math.h"

struct SDL_Window;

// Where the player wants the window: it opens as he left it, on whatever screens there are today.
class WindowPlace {
public:
    static SDL_Window* Open(const char* title, int2 usualSize);

    // A window that is being moved or resized. Where it comes to rest is remembered.
    void Moved();
    void Remember(SDL_Window* window);  // in each frame

    static void ToggleFullScreen(SDL_Window* window);

private:
    uint32_t movedAt = 0;  // milliseconds; 0 while it rests
};
