#pragma once

#include "bus_company/shell/Overlay.h"

// Shows the short messages that wait in the overlay, one after the other.
class Toasts : public OverlayPart {
public:
    void OnCreate() override;
    void OnFrame(float) override;
    bool Showing() const { return toastT > 0; }

private:
    Box* toastBox = nullptr;
    Text* tToast = nullptr;
    float toastT = 0;  // so long it still stays
};
