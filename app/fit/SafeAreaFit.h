#pragma once

#include "engine/canvas/Box.h"

// Keeps its box, and all that lies in it, clear of the upper and lower display cut-outs.
class SafeAreaFit : public Component {
public:
    void OnEnable() override { Fit(); }
    void OnFrame(float) override { Fit(); }

private:
    void Fit();

    float4 last{0};
};
