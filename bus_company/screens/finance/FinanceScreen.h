/*
 * Declares the overlay part that fills the finance screen's body.
 */
#pragma once

#include "bus_company/shell/Overlay.h"

class FinanceScreen : public OverlayPart {
public:
    void Fill(Box& body);
};
