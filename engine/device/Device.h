#pragma once

#include "engine/base/Event.h"
#include "engine/base/Math.h"

#include <functional>
#include <string>

// Facts about the machine, all settable in tests.
struct Device {
    enum class Network { None, Carrier, Local };

    int memoryMb = 0;             // 0 is unknown
    bool graphicsCard = true;     // without one, the processor draws
    std::string language = "en";  // of the system, by its code
    int2 screen{1280, 720};       // the window, in pixels
    float dotsPerInch = 96;
    float4 safeArea{0, 0, 1280, 720};  // x, y, width, height from the lower left
    Network network = Network::Local;
    bool phone = false;
    bool iPhone = false;
    bool sleepAllowed = true;
    int frameRate = 60;    // the target; it really holds
    int drawEvery = 1;     // draw only every n-th frame; all calls still come
    std::string copied;    // without a desktop
    bool leaving = false;  // the game saves and ends after this frame

    static Device& Now();
    static void Quit() { Now().leaving = true; }
    static inline Event<int2> OnResized;
    static inline Event<> OnRest;  // twice a second while the game is paused and no frames come

    // The running game opens the player's browser, and tests see what would be opened. Nothing
    // happens without an address, or with one that does not lead to the web.
    static void OpenWebPage(const std::string& address);
    static inline Event<const std::string&> OnWebPage;

    // Text that is copied here can be pasted into other programs, and the other way round.
    static void Copy(const std::string& text);
    static std::string Paste();
    static inline Event<const std::string&> OnCopy;
    static inline std::function<std::string()> Clipboard;  // the desktop's, where there is one

    // A message with title and text outside the window, where the desktop offers that.
    static void Notify(const std::string& title, const std::string& text) { OnNotify(title, text); }
    static inline Event<const std::string&, const std::string&> OnNotify;
};
