#include "engine/window/WindowPlace.h"

#include "engine/base/Preferences.h"

#include <SDL2/SDL.h>

#include <algorithm>

namespace {

// Of the frame that the desktop draws around the window. Its real size is known only later.
constexpr int TitleBar = 40, Border = 8;

// While it is maximised, its size comes a moment before the word of it.
constexpr uint32_t RestMilliseconds = 400;

constexpr const char *X = "window_x", *Y = "window_y", *Width = "window_width",
                     *Height = "window_height", *State = "window_state";
constexpr uint32_t LastingStates = SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN_DESKTOP;

// Where the corner of a window's frame may lie, and how large the window in it may be: task bars
// stay free.
SDL_Rect Usable(int screen) {
    SDL_Rect area{0, 0, 1280, 720};
    SDL_GetDisplayUsableBounds(screen, &area);
    return {area.x, area.y, area.w - 2 * Border, area.h - TitleBar - Border};
}

// The screen that shows a point, or -1 if none does any more.
int ScreenAt(SDL_Point point) {
    for (int screen = 0; screen < SDL_GetNumVideoDisplays(); ++screen) {
        SDL_Rect area;
        if (SDL_GetDisplayBounds(screen, &area) == 0 && SDL_PointInRect(&point, &area))
            return screen;
    }
    return -1;
}

SDL_Rect LastPlace(int2 usualSize) {
    SDL_Rect place{Preferences::GetInt(X), Preferences::GetInt(Y),
        Preferences::GetInt(Width, usualSize.x), Preferences::GetInt(Height, usualSize.y)};
    const int screen = Preferences::Has(Width)
                           ? ScreenAt({place.x + place.w / 2, place.y + place.h / 2})
                           : -1;
    const SDL_Rect usable = Usable(std::max(screen, 0));
    place.w = std::min(place.w, usable.w);
    place.h = std::min(place.h, usable.h);
    const int2 room{usable.w - place.w, usable.h - place.h};
    if (screen < 0) return {usable.x + room.x / 2, usable.y + room.y / 2, place.w, place.h};
    place.x = std::clamp(place.x, usable.x, usable.x + room.x);
    place.y = std::clamp(place.y, usable.y, usable.y + room.y);
    return place;
}

}  // namespace

SDL_Window* WindowPlace::Open(const char* title, int2 usualSize) {
    const SDL_Rect place = LastPlace(usualSize);
    const uint32_t state = uint32_t(Preferences::GetInt(State)) & LastingStates;
    return SDL_CreateWindow(
        title, place.x, place.y, place.w, place.h, SDL_WINDOW_RESIZABLE | state);
}

void WindowPlace::Moved() {
    movedAt = std::max(SDL_GetTicks(), 1u);
}

void WindowPlace::Remember(SDL_Window* window) {
    if (!window || movedAt == 0 || SDL_GetTicks() - movedAt < RestMilliseconds) return;
    movedAt = 0;
    const uint32_t flags = SDL_GetWindowFlags(window);
    if (flags & SDL_WINDOW_MINIMIZED) return;

    Preferences::SetInt(State, int(flags & LastingStates));
    if (flags & LastingStates) return;  // its usual size is kept for later
    SDL_Rect place;
    SDL_GetWindowPosition(window, &place.x, &place.y);
    SDL_GetWindowSize(window, &place.w, &place.h);
    // A window opens with its frame's corner where it is asked to, but tells the place inside the
    // frame: without this it would come down by a title bar at every start.
    int top = 0, left = 0;
    SDL_GetWindowBordersSize(window, &top, &left, nullptr, nullptr);
    place.x -= left;
    place.y -= top;
    Preferences::SetInt(X, place.x);
    Preferences::SetInt(Y, place.y);
    Preferences::SetInt(Width, place.w);
    Preferences::SetInt(Height, place.h);
}

void WindowPlace::ToggleFullScreen(SDL_Window* window) {
    const bool full = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(window, full ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}
