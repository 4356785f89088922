#pragma once

#include "engine/sound/SoundSource.h"

// The door through which a driver gets in and out, on its right side. It swings about its front
// edge.
class CabDoor : public Component {
public:
    float3 hinge{0};       // in the vehicle's space
    float most = 68;       // degrees
    float seconds = 0.4f;  // for all the way
    Ref<Sound> slam;       // may be missing

    void SetOpen(bool on) { opens = on; }
    float Opened() const { return opened; }  // 0 shut to 1

    void OnFrame(float dt) override;

private:
    void Slam();

    bool opens = false;
    float opened = 0;
};
