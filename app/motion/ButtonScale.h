#pragma once

#include "engine/canvas/Image.h"

// A button gives way under the finger, also while the game is paused.
class ButtonScale : public Component {
public:
    static constexpr float PRESSED_SCALE = 0.95f, PRESSED_ALPHA = 0.9f, DURATION = 0.1f;

    void Press();
    void Release();

    void OnStart() override;
    void OnDisable() override;

private:
    void MoveTo(float2 scale, float alpha);
    Routine Animate(float2 scale, float alpha);
    void Show(float2 scale, float alpha);

    Ref<Graphic> graphic;
    float2 normalScale{0};
    float normalAlpha = 1;
    bool known = false;  // the normal values are taken
    Sequence animation;
};
