#pragma once

#include "engine/objects/Object.h"

// The sliding door of the terminal: opens for passengers, and for the player on foot.
class CorvaAutoDoor : public Component {
public:
    Ref<Object> leafA, leafB;
    float3 slideA{0, 0, -1.42f}, slideB{0, 0, 1.42f};
    float radius = 3.2f;
    float openSpeed = 1.6f;  // shares a second
    float holdOpen = 0.8f;   // seconds after the last one

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    bool SomeoneNear() const;

    float3 closedA{0}, closedB{0};
    float open = 0, hold = 0, toNextLook = 0;
};
