#pragma once

#include <string>

// What the desktop does for the game. Where there is none, nothing happens.
class Desktop {
public:
    static void OpenInBrowser(const std::string& address);
    static void ShowMessage(const std::string& title, const std::string& text);

    // Or is about to.
    static bool MachineSleeps();
};
