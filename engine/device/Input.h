#pragma once

#include "engine/base/Math.h"

#include <span>
#include <string_view>

// A finger on the screen. Points are pixels from the lower left.
struct Touch {
    enum class State { Began, Moved, Still, Ended, Cancelled };
    int id = 0;
    State state = State::Began;
    float2 place{0};
    float2 moved{0};  // in this frame
};

// clang-format off
enum class Key { Unknown, Escape, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, Home, End,
    PageUp, PageDown, Shift, Control, Alt, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V,
    W, X, Y, Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, F1, F2, F3,
    F4, F5, F6, F7, F8, F9, F10, F11, F12, Count };
// clang-format on

// The state of this frame, gathered from the events of the window, or from those that a test sends.
//
// A click shorter than a frame still lasts for one: its release comes in the next, and so does
// whatever the mouse does after a press. So a button is never down and up at once, and Mouse() is
// where it was pressed.
class Input {
public:
    static std::span<const Touch> Touches();  // real fingers only
    static std::span<const Touch>
    Fingers();  // and the mouse when there are none: wheel or Ctrl is a pinch

    static float2 Mouse();
    static float2 MouseMoved();
    static bool ButtonHeld(int button);  // 0 left, 1 right, 2 middle
    static bool ButtonDown(int button);  // in this frame
    static bool ButtonUp(int button);
    static float Wheel();  // notches in this frame, forward positive
    // When the latest press happened that this frame hears of, by Clock::RealTime(). While frames
    // come slowly, that may be some of them ago.
    static double PressedAt();

    static bool Held(Key key);
    static bool Down(Key key);
    static bool Up(Key key);
    static bool AnyHeld();            // of the keys
    static bool Typed(Key key);       // goes down, and again and again while held, as in writing
    static std::string_view Typed();  // letters of this frame, as UTF-8
    static bool JoystickDown(int joystick, int button);  // counted from 1 and from 0

    // "Horizontal" and "Vertical" are A, D, W, S and the arrows, -1 to 1, smoothed or at once.
    // "Mouse X" and "Mouse Y" turn a view about as far as a finger would.
    static float Axis(std::string_view name);
    static float AxisRaw(std::string_view name);

    // Events as the window sends them; tests send the same. Nobody waits in a test, so it may say how
    // long a player has looked before he presses.
    static void MoveMouse(float2 place);
    static void PressButton(int button, bool down, double afterSeconds = 0);
    static void TurnWheel(float notches);
    static void PressKey(Key key, bool down);  // down again while it is held: it repeats
    static void Type(std::string_view letters);
    static void PressTouch(int id, Touch::State state, float2 place);
    static void PressJoystick(int joystick, int button);

    // Nobody hears of the keys in this frame any more: something lies over the whole game.
    static void ForgetKeys();
    static void BeginFrame();  // the events since the last frame become this frame's state
    static void Clear();
};
