#pragma once

#include "engine/canvas/Image.h"

// A coach on its way through the evening, in any shape of window.
class Panorama : public Graphic {
public:
    static std::vector<Asset> Pictures();

    void OnFrame(float) override;

private:
    void Draw(Painter& painter) override;

    float driven = 0;  // pixels of its pictures
};
