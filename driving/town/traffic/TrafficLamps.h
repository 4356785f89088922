#pragma once

#include "engine/drawing/MeshRenderer.h"

// Shows what a driver in the traffic does: he brakes, or he is about to turn.
class TrafficLamps : public Component {
public:
    std::vector<Ref<MeshRenderer>> brake, left, right;

    void OnEnable() override;
    void OnFrame(float dt) override;

private:
    float blink = 0;
};
