#pragma once

#include "bus_company/shell/Overlay.h"

class StaffScreen : public OverlayPart {
public:
    void Fill(Box& body);

    static constexpr int Everybody = -1;
    int hireFilter = Everybody, staffFilter = Everybody;  // a role
};
