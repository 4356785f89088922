#pragma once

#include "engine/base/Math.h"

#include <cstdint>
#include <string>
#include <vector>

struct SDL_TouchFingerEvent;
struct SDL_Window;
union SDL_Event;

// The game's window on the desktop. Its events become input and facts about the device. Without a
// display there is none; then only the end of the program is heard of.
class GameWindow {
public:
    GameWindow(const std::string& title, int2 size);
    ~GameWindow();
    GameWindow(const GameWindow&) = delete;

    void* Handle() const;  // for the graphics; none without a display
    bool Minimised() const;
    void ComeForward();

    void ReadEvents();
    void WaitForEvents();  // half a second at most

private:
    void Read(const SDL_Event& event);
    void ReadFinger(const SDL_TouchFingerEvent& event);
    void Resized();

    SDL_Window* window = nullptr;
    std::vector<int64_t> fingers;  // on the screen; each keeps its place in this list
};
