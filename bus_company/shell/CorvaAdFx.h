#pragma once

#include "engine/canvas/Box.h"
#include "engine/drawing/Texture.h"

// Lets an advert button pulse, and a shine run over it. All buttons do it in step.
class CorvaAdFx : public Component {
public:
    Ref<Box> shine;
    bool active = true;
    float pulse = 0.045f;

    static Sprite Play();   // a triangle
    static Sprite Shine();  // a soft strip

    void OnFrame(float) override;
};
