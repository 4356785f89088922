#pragma once

#include "engine/base/Event.h"
#include "engine/drawing/MeshRenderer.h"

// Shows what a driver in the traffic does: he brakes, he is about to turn, it is night.
class TrafficLamps : public Component {
public:
    Ref<MeshRenderer> night, shine;  // head and tail lamps, and their light on the road
    Ref<MeshRenderer> brake, left, right;

    void OnEnable() override;
    void OnFrame(float dt) override;
    void OnDisable() override { nightChanges.reset(); }

private:
    void SetNight(bool isNight);

    Subscription nightChanges;
    float blink = 0;
};
