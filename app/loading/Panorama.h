#pragma once

#include "app/motion/PictureLayer.h"
#include "engine/canvas/Image.h"

// What one sees while the game loads, in any shape of window. Each mode has its own.
class Panorama : public Graphic {
public:
    struct View {
        // From the rearmost to the foremost; 1080 units fill the height of a usual window.
        std::vector<PictureLayer> layers;
        Colour sky = Hex(0x14305C);  // until they are there
        bool stars = false;          // before the first layer
    };
    static View view;  // a coach on its way through the evening, if the mode sets no other

    static std::vector<Asset> Pictures();

    void OnFrame(float) override;

private:
    void Draw(Painter& painter) override;

    float passed = 0;  // seconds
};
