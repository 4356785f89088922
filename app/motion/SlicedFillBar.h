#pragma once

#include "engine/canvas/Image.h"

// A progress bar with borders that keep their shape: the fill amount of the image beside it becomes
// its width in its parent.
class SlicedFillBar : public Component {
public:
    float padding = 3;

    void OnEnable() override;
    void OnLate(float) override;

private:
    Ref<Image> image;
    float lastFill = -1;
};
