/*
 * Opens the game's window through SDL and turns what SDL reports into calls on Input, Device and
 * World. ReadEvents empties the queue and sends each event through Read, which has helpers for
 * keys and fingers; WaitForEvents first pauses until something arrives. Without a display the
 * window stays null while the queue still works, so a null window is an ordinary state here. The
 * callbacks given to FullScreen and Device are set by the constructor and taken out by the
 * destructor. Titles and raising the window go to X11 directly.
 */
#include "engine/window/GameWindow.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/device/Device.h"
#include "engine/device/FullScreen.h"
#include "engine/device/Input.h"
#include "engine/objects/World.h"
#include "engine/pictures/Picture.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <thread>

namespace {

constexpr int2 SmallestWindow{640, 360};
constexpr int LongestWait = 500;  // milliseconds
constexpr int64_t NoFinger = -1;

// Keys that stand in a row both in the game's list and in that of the window system.
struct KeyRow {
    SDL_Scancode first;
    int count;
    Key key;
};
// KeyOf adds distances within a row, so both lists must run in step there. SDL puts 0 after 9,
// hence its own row. Two rows may lead to one key, as for the left and right Shift.
constexpr KeyRow KeyRows[] = {
    {SDL_SCANCODE_A, 26, Key::A},
    {SDL_SCANCODE_1, 9, Key::Digit1},
    {SDL_SCANCODE_0, 1, Key::Digit0},
    {SDL_SCANCODE_F1, 12, Key::F1},
    {SDL_SCANCODE_ESCAPE, 1, Key::Escape},
    {SDL_SCANCODE_RETURN, 1, Key::Enter},
    {SDL_SCANCODE_KP_ENTER, 1, Key::Enter},
    {SDL_SCANCODE_TAB, 1, Key::Tab},
    {SDL_SCANCODE_SPACE, 1, Key::Space},
    {SDL_SCANCODE_BACKSPACE, 1, Key::Backspace},
    {SDL_SCANCODE_DELETE, 1, Key::Delete},
    {SDL_SCANCODE_LEFT, 1, Key::Left},
    {SDL_SCANCODE_RIGHT, 1, Key::Right},
    {SDL_SCANCODE_UP, 1, Key::Up},
    {SDL_SCANCODE_DOWN, 1, Key::Down},
    {SDL_SCANCODE_HOME, 1, Key::Home},
    {SDL_SCANCODE_END, 1, Key::End},
    {SDL_SCANCODE_PAGEUP, 1, Key::PageUp},
    {SDL_SCANCODE_PAGEDOWN, 1, Key::PageDown},
    {SDL_SCANCODE_LSHIFT, 1, Key::Shift},
    {SDL_SCANCODE_RSHIFT, 1, Key::Shift},
    {SDL_SCANCODE_LCTRL, 1, Key::Control},
    {SDL_SCANCODE_RCTRL, 1, Key::Control},
    {SDL_SCANCODE_LALT, 1, Key::Alt},
    {SDL_SCANCODE_RALT, 1, Key::Alt},
};

// SDL_SCANCODE_W lies 22 after SDL_SCANCODE_A, which is within the 26 of that row, so the answer
// is Key::A plus 22, Key::W. A code in no row gives Unknown.
Key KeyOf(SDL_Scancode code) {
    for (const KeyRow& row : KeyRows) {
        if (code >= row.first && code < row.first + row.count)
            return static_cast<Key>(static_cast<int>(row.key) + code - row.first);
    }
    return Key::Unknown;
}

// SDL counts y from the top, the game from the bottom: on a screen 600 high, 0 becomes 599 and 599
// becomes 0. The height comes from Device, so Resized must have run before.
float2 FromUpperLeft(int x, int y) {
    return {x, Device::Now().screen.y - 1 - y};
}

// SDL numbers the middle button before the right one, the game after it, so the number cannot just
// be shifted. Further buttons are ignored.
void PressButton(const SDL_MouseButtonEvent& event) {
    const bool down = event.state == SDL_PRESSED;
    switch (event.button) {
    case SDL_BUTTON_LEFT: return Input::PressButton(0, down);
    case SDL_BUTTON_RIGHT: return Input::PressButton(1, down);
    case SDL_BUTTON_MIDDLE: return Input::PressButton(2, down);
    }
}

// Set while the program starts, before main, and so on the main thread.
const std::thread::id mainThread = std::this_thread::get_id();

// The display has gone, with the player's session perhaps, and the window system's library ends the
// program as soon as this returns.
int SaveWithoutDisplay(Display*) {
    // The drawing thread leaves this to the main thread, which notices between two frames. But that
    // one may be waiting for a picture that will never come: then the last save has to do.
    if (std::this_thread::get_id() != mainThread)
        std::this_thread::sleep_for(std::chrono::seconds(10));
    else
        World::Quit();
    // Ends without exit handlers and static destructors, which might still turn to the lost
    // display.
    std::_Exit(1);
}

// Another program has closed the window by force, say. The library would end this one without a
// word.
int QuitAfterError(Display*, XErrorEvent* error) {
    Log::Error("[Window] The window system refuses request " + std::to_string(error->request_code));
    // SDL turns this signal into SDL_QUIT, unless another handler was there first. The game then
    // ends through Read, between events, and not in the middle of a call to the window system.
    std::raise(SIGTERM);
    return 0;
}

void ShowIcon(SDL_Window* window, const std::string& name) {
    const auto file = Resources::Bytes(name);
    if (!file) return;
    PictureData icon = TurnedOver(ReadPicture(*file));
    if (icon.Empty()) return;
    // The surface borrows the pixels, so the picture must outlive it. Rows follow each other
    // without gaps at four bytes a pixel: 64 bytes for a width of 16. SDL copies the icon, so both
    // may go afterwards.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        icon.pixels.data(), icon.width, icon.height, 32, 4 * icon.width, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

std::string Paste() {
    char* const text = SDL_GetClipboardText();
    const std::string pasted = text ? text : "";
    SDL_free(text);
    return pasted;
}

}  // namespace

// The hints come before SDL_Init, because the video driver is chosen there. If no window opens,
// the object remains usable and the callbacks for full screen and clipboard stay unset.
GameWindow::GameWindow(const std::string& title, int2 size, const std::string& icon) {
    // A tap and a click stay what they are.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Whoever comes back from another window presses a button once, not twice.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // The graphics library draws into windows of this system only.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");

    if (SDL_Init(SDL_INIT_VIDEO) == 0) window = WindowPlace::Open(title.c_str(), size);
    if (!window) {
        Log::Warning("[Window] No window: " + std::string(SDL_GetError()));
        SDL_Init(SDL_INIT_EVENTS);  // so that it still hears when it should end
        return;
    }
    XSetIOErrorHandler(SaveWithoutDisplay);
    XSetErrorHandler(QuitAfterError);
    SDL_InitSubSystem(SDL_INIT_JOYSTICK);
    SDL_SetWindowMinimumSize(window, SmallestWindow.x, SmallestWindow.y);
    ShowIcon(window, icon);
    SetTitle(title);
    ShareClipboard();
    FullScreen::On = [this] { return bool(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN); };
    FullScreen::Toggle = [this] { WindowPlace::ToggleFullScreen(window); };
    // Tells Device the first size now, so that it is known before any event has been read.
    Resized();
}

// Copied text is pushed to SDL when the game copies. Pasting asks SDL anew each time, so it also
// finds what another program has copied since.
void GameWindow::ShareClipboard() {
    copies = Device::OnCopy.Listen(
        [](const std::string& text) { SDL_SetClipboardText(text.c_str()); });
    Device::Clipboard = Paste;
}

// The two callbacks for full screen hold this object, so they must be gone before the window is.
GameWindow::~GameWindow() {
    FullScreen::On = nullptr;
    FullScreen::Toggle = nullptr;
    Device::Clipboard = nullptr;
    if (window) SDL_DestroyWindow(window);
    SDL_Quit();
}

// The library writes it in the letters of the player's locale, which may not be installed.
void GameWindow::SetTitle(const std::string& title) {
    SDL_SysWMinfo info;
    // SDL fills the struct in only if it carries the version the caller was built with.
    SDL_VERSION(&info.version);
    // An unchanged title ends here and costs no request to the window system.
    if (!window || title == shownTitle || !SDL_GetWindowWMInfo(window, &info)) return;
    shownTitle = title;
    Display* const display = info.info.x11.display;
    // The 8 stands for units of one byte, so the length is in bytes and not in letters: "chào" has
    // 4 letters but counts 5.
    XChangeProperty(display, info.info.x11.window, XInternAtom(display, "_NET_WM_NAME", False),
        XInternAtom(display, "UTF8_STRING", False), 8, PropModeReplace,
        reinterpret_cast<const unsigned char*>(title.data()), int(title.size()));
}

void* GameWindow::Handle() const {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!window || !SDL_GetWindowWMInfo(window, &info)) return nullptr;
    // This is the window's X11 number in the shape of a pointer. It must never be dereferenced.
    return reinterpret_cast<void*>(info.info.x11.window);
}

bool GameWindow::Minimised() const {
    return window && SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED;
}

// Asks as a task bar does. When a program raises its own window, many desktops only let it blink.
void GameWindow::ComeForward() {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!window || !SDL_GetWindowWMInfo(window, &info)) return;

    Display* display = info.info.x11.display;
    // Mapping also brings a minimised window back.
    XMapRaised(display, info.info.x11.window);
    constexpr long FromTaskBar = 2;
    XEvent event{.xclient = {.type = ClientMessage,
                     .window = info.info.x11.window,
                     .message_type = XInternAtom(display, "_NET_ACTIVE_WINDOW", False),
                     .format = 32,
                     .data = {.l = {FromTaskBar, CurrentTime}}}};
    // The window manager listens at the root window under these two masks. Sent to the game's own
    // window, the message would not reach it.
    XSendEvent(display, DefaultRootWindow(display), False,
        SubstructureNotifyMask | SubstructureRedirectMask, &event);
    // Xlib collects requests, so without this one it could lie there until a later call.
    XFlush(display);
}

void GameWindow::ReadEvents() {
    if (Device::Now().sleepAllowed)
        SDL_EnableScreenSaver();
    else
        SDL_DisableScreenSaver();
    for (SDL_Event event; SDL_PollEvent(&event);)
        Read(event);
    // On is unset without a window, so that is checked first. The exchange stores the new state
    // and yields the old one, so Changed comes once per change, whether a key or the desktop
    // caused it. Full screen and back within one call goes unreported.
    if (window && FullScreen::On() != std::exchange(wasFull, FullScreen::On()))
        FullScreen::Changed();
    place.Remember(window);
}

void GameWindow::WaitForEvents() {
    // Given no place for an event, SDL leaves the one that ends the wait in the queue, where
    // ReadEvents finds it.
    SDL_WaitEventTimeout(nullptr, LongestWait);
    ReadEvents();
}

void GameWindow::Read(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT: return Device::Quit();
    case SDL_WINDOWEVENT:
        place.Moved();
        switch (event.window.event) {
        // SDL sends this for a size set by the program too, not just for one the player has
        // dragged.
        case SDL_WINDOWEVENT_SIZE_CHANGED: return Resized();
        case SDL_WINDOWEVENT_FOCUS_GAINED: return World::Focus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST: return World::Focus(false);
        }
        return;
    case SDL_MOUSEMOTION: return Input::MoveMouse(FromUpperLeft(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // The press must count where the click happened, even if no motion was reported before it.
        Input::MoveMouse(FromUpperLeft(event.button.x, event.button.y));
        return PressButton(event.button);
    case SDL_MOUSEWHEEL: return Input::TurnWheel(event.wheel.preciseY);
    case SDL_KEYDOWN:
    case SDL_KEYUP: return ReadKey(event.key);
    case SDL_TEXTINPUT: return Input::Type(event.text.text);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: return ReadFinger(event.tfinger);
    // A joystick sends no buttons until it is opened. Those plugged in from the start are
    // announced this way as well.
    case SDL_JOYDEVICEADDED: return void(SDL_JoystickOpen(event.jdevice.which));
    case SDL_JOYBUTTONDOWN: {
        // A button names its joystick by instance, while the event above gives a device index. SDL
        // counts players from 0 and answers -1 for none, so the first becomes 1 and none becomes
        // 0.
        SDL_Joystick* joystick = SDL_JoystickFromInstanceID(event.jbutton.which);
        return Input::PressJoystick(SDL_JoystickGetPlayerIndex(joystick) + 1, event.jbutton.button);
    }
    }
}

void GameWindow::ReadKey(const SDL_KeyboardEvent& event) {
    const Key key = KeyOf(event.keysym.scancode);
    const bool down = event.state == SDL_PRESSED;
    const bool wantsFullScreen = key == Key::F11 ||
                                 (key == Key::Enter && event.keysym.mod & KMOD_ALT);
    // Only the press of F11 or Alt+Enter is kept from the game. Releases pass, or an Enter that
    // went down before Alt would stay down for good.
    if (!down || !wantsFullScreen) return Input::PressKey(key, down);
    // A held key repeats its press, which would switch back and forth.
    if (!event.repeat) WindowPlace::ToggleFullScreen(window);
}

void GameWindow::ReadFinger(const SDL_TouchFingerEvent& event) {
    if (SDL_GetTouchDeviceType(event.touchId) != SDL_TOUCH_DEVICE_DIRECT)
        return;  // a touchpad moves the mouse

    // The index in the list is the number of the touch, so places are freed and reused but never
    // erased. With fingers 7 and 9 in places 0 and 1, lifting 7 leaves -1 and 9. The next finger
    // takes place 0, and 9 is still touch 1.
    auto finger = std::ranges::find(fingers, event.fingerId);
    if (finger == fingers.end()) finger = std::ranges::find(fingers, NoFinger);
    if (finger == fingers.end()) finger = fingers.insert(finger, NoFinger);
    *finger = event.type == SDL_FINGERUP ? NoFinger : event.fingerId;

    // SDL gives shares of the window from the upper left: 0.25 and 0.25 in 800 by 600 become 200
    // and 450.
    const float2 place = float2(event.x, 1 - event.y) * float2(Device::Now().screen);
    const Touch::State state = event.type == SDL_FINGERDOWN ? Touch::State::Began
                               : event.type == SDL_FINGERUP ? Touch::State::Ended
                                                            : Touch::State::Moved;
    Input::PressTouch(static_cast<int>(finger - fingers.begin()), state, place);
}

// Needs a window: the constructor calls it once there is one, later the window's own events do.
void GameWindow::Resized() {
    int2 size;
    SDL_GetWindowSize(window, &size.x, &size.y);
    Device& device = Device::Now();
    device.screen = size;
    device.safeArea = {0, 0, size.x, size.y};
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &device.dotsPerInch, nullptr, nullptr);
    // Comes last, so that listeners find the new values in Device.
    Device::OnResized(size);
}
