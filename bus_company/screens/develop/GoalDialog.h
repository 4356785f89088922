#pragma once

#include "bus_company/shell/Overlay.h"

// A target of the company has been reached, and pays its bonus.
class GoalDialog : public OverlayPart {
public:
    void ShowGoal(bool tour, int tier);  // from 1 on
};
