#pragma once

#include "engine/base/Event.h"
#include "engine/base/Math.h"

#include <string>

// Facts about the machine, all settable in tests.
struct Device {
    enum class Network { None, Carrier, Local };

    int memoryMb = 0;             // 0 is unknown
    std::string language = "en";  // of the system, by its code
    int2 screen{1280, 720};       // the window, in pixels
    float dotsPerInch = 96;
    float4 safeArea{0, 0, 1280, 720};  // x, y, width, height from the lower left
    Network network = Network::Local;
    bool phone = false;
    bool iPhone = false;
    bool sleepAllowed = true;
    int frameRate = 60;  // the target; it really holds
    int drawEvery = 1;   // draw only every n-th frame; all calls still come

    static Device& Now();
    static inline Event<int2> OnResized;

    static void OpenWebPage(const std::string& address);  // nothing when it is empty
    static void Notify(
        const std::string& title, const std::string& text);  // where the desktop offers it
    static void Quit();  // the game saves and ends after this frame
};
