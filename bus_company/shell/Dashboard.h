#pragma once

#include "bus_company/shell/Overlay.h"

class Dashboard : public OverlayPart {
public:
    void Fill(Box& body);
};
