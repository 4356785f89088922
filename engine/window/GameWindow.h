#pragma once

#include "engine/base/Event.h"
#include "engine/window/WindowPlace.h"

#include <cstdint>
#include <string>
#include <vector>

struct SDL_KeyboardEvent;
struct SDL_TouchFingerEvent;
struct SDL_Window;
union SDL_Event;

// The game's window on the desktop. Its events become input and facts about the device. Without a
// display there is none; then only the end of the program is heard of.
class GameWindow {
public:
    // `icon` is a packaged picture, or "". The size counts until the player has chosen one.
    GameWindow(const std::string& title, int2 size, const std::string& icon = "");
    ~GameWindow();
    GameWindow(const GameWindow&) = delete;

    void* Handle() const;  // for the graphics; none without a display
    void SetTitle(const std::string& title);
    bool Minimised() const;
    void ComeForward();

    void ReadEvents();
    void WaitForEvents();  // half a second at most

private:
    void Read(const SDL_Event& event);
    void ReadFinger(const SDL_TouchFingerEvent& event);
    void ReadKey(const SDL_KeyboardEvent& event);
    void Resized();
    void ShareClipboard();

    SDL_Window* window = nullptr;
    std::string shownTitle;
    bool wasFull = false;
    WindowPlace place;
    Subscription copies;
    std::vector<int64_t> fingers;  // on the screen; each keeps its place in this list
};
