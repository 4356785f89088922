#pragma once

#include "bus_company/shell/Overlay.h"

#include <optional>

class FleetScreen : public OverlayPart {
public:
    void Fill(Box& body);

    std::optional<std::string> fleetPool;  // whose buses are listed; none is all
};
