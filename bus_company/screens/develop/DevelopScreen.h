#pragma once

#include "bus_company/shell/Overlay.h"

class DevelopScreen : public OverlayPart {
public:
    void Fill(Box& body);

private:
    std::string island;  // whose cities are listed; "" is all
};
