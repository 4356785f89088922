#pragma once

#include "engine/canvas/Image.h"

// A sheen that runs over the filled part of the loading bar, and a glow at its head.
class CorvaLoadingFx : public Component {
public:
    static constexpr int Order = 100;  // the fill has its width by then

    Ref<Box> fill, sheen, head;
    Ref<Image> headImg;

    void OnLate(float) override;
};
