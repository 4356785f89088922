#pragma once

#include "engine/canvas/Box.h"

// Keeps a telephone in the upper right corner clear of the controls below it. Its pivot is that
// corner.
class PhoneFitAboveControls : public Component {
public:
    static constexpr int Order = 100;  // after whoever shows or hides controls

    std::vector<Ref<Object>> avoid;
    float margin = 10;
    float maxScale = 1, minScale = 0.5f;
    float recheckInterval = 0.5f;  // seconds

    void OnEnable() override { nextCheck = 0; }
    void OnLate(float) override;

private:
    void Fit();

    double nextCheck = 0;
    int2 fittedFor{0};  // the window's size
    float scale = 0;
};
