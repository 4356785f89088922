#pragma once

#include "bus_company/shell/Overlay.h"

class WorkshopScreen : public OverlayPart {
public:
    void Fill(Box& body);
};
