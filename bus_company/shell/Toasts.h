#pragma once

#include "bus_company/shell/Overlay.h"

// Shows the short messages that wait in the overlay, one after the other.
class Toasts : public OverlayPart {
public:
    void OnCreate() override;
    void OnFrame(float) override;
    bool Showing() const { return toastT > 0; }
    void AddReturn(const std::string& text, Rupiah profit);

private:
    void PlaceToast();
    void TellOfReturns();

    Box* toastBox = nullptr;
    Text* tToast = nullptr;
    float toastT = 0;  // so long it still stays
    // Buses of which the player has not been told yet that they are back.
    struct Returns {
        int buses = 0;
        Rupiah profit = 0;
        std::string text;  // of the last one
    };
    Returns returns;
    float untilReturns = 0;
};
