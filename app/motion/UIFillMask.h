#pragma once

#include "engine/canvas/Image.h"

// A progress bar that slides in under its parent's clip and keeps its full width.
class UIFillMask : public Component {
public:
    void OnLate(float) override;
};
