/*
 * Collects what the window reports and turns it into a state that is read during the frame.
 * MoveMouse, PressKey and their like only queue a function. BeginFrame first clears what belonged
 * to the last frame, then runs the queue in order until one function answers false; that one and
 * all behind it wait for the next frame. So a key pressed and released between two frames is still
 * down for one of them. At the end, fingers are made from the mouse and the axes are smoothed.
 */
#include "engine/device/Input.h"

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"

#include <algorithm>
#include <array>
#include <deque>
#include <functional>
#include <string>
#include <vector>

namespace {

constexpr float MouseAxisPerPixel = 0.05f;
constexpr float AxisPerSecond = 3;    // a smoothed axis is fully out after a third of a second
constexpr float PinchPerNotch = 100;  // pixels by which a wheel notch spreads two fingers

// `changed` holds for one frame, so Down and Up are true only in the frame of the change, while
// `held` lasts.
struct Switch {
    bool held = false, changed = false;
    bool Down() const { return held && changed; }
    bool Up() const { return !held && changed; }
};

struct State {
    float2 mouse{0}, mouseMoved{0};
    float wheel = 0;
    std::array<Switch, 3> buttons;
    std::array<Switch, size_t(Key::Count)> keys;
    Key repeated = Key::Unknown;
    std::string typed;
    float2 smoothed{0};  // "Horizontal" and "Vertical"
    std::vector<Touch> touches, fingers;
    std::vector<std::pair<int, int>> joystickButtons;  // that went down
    double pressedAt = 0;
};

State now;

// Each takes effect when its frame begins, or answers false: not in the same frame as what came
// before.
std::deque<std::function<bool()>> waiting;

bool Turn(Switch& key, bool down) {
    // A press of a key that is already held has nothing to do and must not block the queue.
    if (key.held == down) return true;
    // The second change within a frame waits. After a press, the release is refused here,
    // BeginFrame clears `changed`, and then it goes through.
    if (key.changed) return false;
    key = {.held = down, .changed = true};
    return true;
}

// What has come to pass in this frame, if it did.
bool Pressed(bool applied, bool down, double at) {
    // `at` is when the press was reported, which can be some frames before it takes effect.
    if (applied && down) now.pressedAt = at;
    return applied;
}

bool Over(const Touch& touch) {
    return touch.state == Touch::State::Ended || touch.state == Touch::State::Cancelled;
}

bool Apply(int id, Touch::State state, float2 place) {
    auto touch = std::ranges::find(now.touches, id, &Touch::id);
    if (touch == now.touches.end()) {
        // A touch is entered only when it begins; a move or an end of an unknown one is dropped.
        if (state == Touch::State::Began) now.touches.push_back({.id = id, .place = place});
        return true;
    }
    // A touch that began or ended in this frame takes no more news, so both states are seen for a
    // frame. A new touch with the same id also waits here until the ended one is erased.
    if (touch->state == Touch::State::Began || Over(*touch)) return false;
    touch->state = state;
    // Several moves in one frame add up.
    touch->moved += place - touch->place;
    touch->place = place;
    return true;
}

float Direction(Key back, Key otherBack, Key forth, Key otherForth) {
    // Opposite keys cancel out to 0, and two keys for the same direction count once.
    return float(Input::Held(forth) || Input::Held(otherForth)) -
           float(Input::Held(back) || Input::Held(otherBack));
}

float2 RawAxes() {
    return {Direction(Key::A, Key::Left, Key::D, Key::Right),
        Direction(Key::S, Key::Down, Key::W, Key::Up)};
}

// Without touches the left button is a finger. Ctrl puts a second one opposite, beyond the middle
// of the window, and the wheel spreads two fingers or brings them together.
void MouseToFingers() {
    using enum Touch::State;
    now.fingers.clear();
    if (now.wheel != 0) {
        // One notch moves each finger by 50, from 200 to 250 beside the mouse, so their distance
        // grows from 400 to 500. A notch back shrinks it from 400 to 300.
        const float2 spread{now.wheel * PinchPerNotch / 2, 0};
        const float2 apart = spread + float2(2 * PinchPerNotch, 0);
        now.fingers.push_back({0, Moved, now.mouse + apart, spread});
        now.fingers.push_back({1, Moved, now.mouse - apart, -spread});
        return;
    }

    const Switch& left = now.buttons[0];
    // A button released in this frame still makes a finger, or nobody would see it end.
    if (!left.held && !left.changed) return;
    const Touch::State state = left.Down()                   ? Began
                               : left.Up()                   ? Ended
                               : now.mouseMoved == float2(0) ? Still
                                                             : Moved;
    now.fingers.push_back({0, state, now.mouse, now.mouseMoved});

    const Switch& control = now.keys[size_t(Key::Control)];
    if (!control.held) return;
    // In a window of 1280 by 720, a mouse at 300, 200 puts the second finger at 980, 520. It moves
    // the opposite way, hence the minus below.
    const float2 opposite = float2(Device::Now().screen) - now.mouse;
    now.fingers.push_back({1, control.changed ? Began : state, opposite, -now.mouseMoved});
}

const Subscription frames = World::At(Phase::Input).Listen(Input::BeginFrame);
const Subscription clear = World::OnClear().Listen(Input::Clear);

}  // namespace

std::span<const Touch> Input::Touches() {
    return now.touches;
}
std::span<const Touch> Input::Fingers() {
    // Real touches take precedence over those made from the mouse.
    return now.touches.empty() ? now.fingers : now.touches;
}

float2 Input::Mouse() {
    return now.mouse;
}
float2 Input::MouseMoved() {
    return now.mouseMoved;
}
bool Input::ButtonHeld(int button) {
    return now.buttons[button].held;
}
bool Input::ButtonDown(int button) {
    return now.buttons[button].Down();
}
bool Input::ButtonUp(int button) {
    return now.buttons[button].Up();
}
float Input::Wheel() {
    return now.wheel;
}

double Input::PressedAt() {
    return now.pressedAt;
}

bool Input::Held(Key key) {
    return now.keys[size_t(key)].held;
}
bool Input::Down(Key key) {
    return now.keys[size_t(key)].Down();
}
bool Input::Up(Key key) {
    return now.keys[size_t(key)].Up();
}
bool Input::AnyHeld() {
    return std::ranges::any_of(now.keys, &Switch::held);
}
bool Input::Typed(Key key) {
    // True for the first press and for each repeat. A key can repeat and be released in the same
    // frame, so it must also still be held.
    return Down(key) || (key == now.repeated && Held(key));
}
std::string_view Input::Typed() {
    return now.typed;
}

bool Input::JoystickDown(int joystick, int button) {
    return std::ranges::count(now.joystickButtons, std::pair(joystick, button)) > 0;
}

float Input::AxisRaw(std::string_view name) {
    if (name == "Horizontal") return RawAxes().x;
    if (name == "Vertical") return RawAxes().y;
    if (name == "Mouse X") return now.mouseMoved.x * MouseAxisPerPixel;
    // 20 pixels in a frame make 1, with no upper limit.
    if (name == "Mouse Y") return now.mouseMoved.y * MouseAxisPerPixel;
    return 0;
}

float Input::Axis(std::string_view name) {
    if (name == "Horizontal") return now.smoothed.x;
    if (name == "Vertical") return now.smoothed.y;
    return AxisRaw(name);
}

void Input::MoveMouse(float2 place) {
    waiting.push_back([place] {
        // A move after a click waits for the next frame, so the click is seen at the place where
        // it happened.
        if (std::ranges::any_of(now.buttons, &Switch::changed)) return false;
        now.mouseMoved += place - now.mouse;
        now.mouse = place;
        return true;
    });
}

void Input::PressButton(int button, bool down, double afterSeconds) {
    // The delay only shifts the time that PressedAt tells; the button itself does not wait for it.
    waiting.push_back([=, at = Clock::RealTime() + afterSeconds] {
        return Pressed(Turn(now.buttons[button], down), down, at);
    });
}

void Input::TurnWheel(float notches) {
    waiting.push_back([notches] {
        now.wheel += notches;
        return true;
    });
}

void Input::PressKey(Key key, bool down) {
    waiting.push_back([=, at = Clock::RealTime()] {
        // Asked when the function runs, since earlier entries of the queue may have changed the
        // key. A repeat does not renew PressedAt.
        const bool repeats = down && Held(key);
        if (repeats) now.repeated = key;
        return Pressed(Turn(now.keys[size_t(key)], down), down && !repeats, at);
    });
}

void Input::Type(std::string_view letters) {
    // Keeps its own copy, as the view may not outlive the call.
    waiting.push_back([letters = std::string(letters)] {
        now.typed += letters;
        return true;
    });
}

void Input::PressTouch(int id, Touch::State state, float2 place) {
    waiting.push_back([=, at = Clock::RealTime()] {
        return Pressed(Apply(id, state, place), state == Touch::State::Began, at);
    });
}

void Input::PressJoystick(int joystick, int button) {
    waiting.push_back([=] {
        now.joystickButtons.emplace_back(joystick, button);
        return true;
    });
}

void Input::BeginFrame() {
    now.mouseMoved = float2(0);
    now.wheel = 0;
    now.typed.clear();
    now.joystickButtons.clear();
    now.repeated = Key::Unknown;
    for (Switch& button : now.buttons)
        button.changed = false;
    for (Switch& key : now.keys)
        key.changed = false;
    // Ended touches have been shown for a frame and go before the others are set to Still, which
    // would hide that they ended.
    std::erase_if(now.touches, Over);
    for (Touch& touch : now.touches) {
        touch.state = Touch::State::Still;
        touch.moved = float2(0);
    }

    // A function that answers false stays in front and runs again in the next frame, so the order
    // is kept.
    while (!waiting.empty() && waiting.front()())
        waiting.pop_front();

    MouseToFingers();
    const float2 target = RawAxes();
    // At 60 frames a second a step is 0.05, so an axis needs 20 frames from 0 to 1. It returns to
    // 0 at the same pace.
    const float step = AxisPerSecond * Clock::RealFrameTime();
    now.smoothed = {
        MoveTowards(now.smoothed.x, target.x, step), MoveTowards(now.smoothed.y, target.y, step)};
}

void Input::ForgetKeys() {
    // Held keys are let go without an Up. Buttons, touches and the queue stay as they are.
    now.keys = {};
    now.repeated = Key::Unknown;
    now.typed.clear();
    now.smoothed = float2(0);
}

void Input::Clear() {
    now = {};
    // Otherwise events from before the clearing would take effect in the next frame.
    waiting.clear();
}
