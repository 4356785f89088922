#pragma once

#include "people/PutDown.h"

// A suitcase that its owner pulls along by the right hand, or that stands there beside them.
class Suitcase : public Component {
public:
    Ref<Object> suitcase;  // its place is that of the wheels

    void OnPose() override;
    void OnLate(float dt) override;
    void OnDisable() override { stands = {}; }

private:
    float pulled = 0;  // 1 on its way, leaning
    float held = 1;    // 0 while the hand does something else
    float3 wheels{0};
    bool placed = false;
    PutDown stands;
};
