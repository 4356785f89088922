#pragma once

#include "car_wash/screens/Live.h"

// A card over a dimmed screen, with its title in a crest of foam. One is open at a time. What
// stands on it is added to its body and told to the panel, which is a Live.
class WashPanel : public Live {
public:
    Ref<Box> body;  // below the crest
    std::function<void()> onOpen, onClose;

    void Toggle();
    void Open();
    void OpenOver();  // the others stay as they are, and are there again when it closes
    void Close();
    bool IsOpen() const { return Owner().Active(); }
    static void CloseAll(Box& screen);
};

WashPanel& AddPanel(Box& screen, const std::string& english, const char* icon, float2 size);
