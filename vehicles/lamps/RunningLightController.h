#pragma once

#include "engine/drawing/MeshRenderer.h"

// A strip of light whose glow runs along it.
class RunningLightController : public Component {
public:
    Ref<MeshRenderer> lightRenderer;  // its own unless set
    bool isRight = true;
    float speed = 2;  // widths of its picture a second
    bool isActive = false;

    void SetActive(bool active);

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    void Scroll(float to);
    float offset = 0;
};
