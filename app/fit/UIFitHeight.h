#pragma once

#include "engine/canvas/Box.h"

// Shrinks a panel that would run past the lower edge of its parent.
class UIFitHeight : public Component {
public:
    float bottomReserve = 124;  // kept free below it
    float minScale = 0.6f;

    void OnEnable() override { Fit(); }
    void OnLate(float) override { Fit(); }

private:
    void Fit();
};
