#pragma once

#include "engine/drawing/Listed.h"
#include "people/Walker.h"

// Somebody on foot in the yard, who minds the buses: lets them pass, waits at the zebra, and does
// not stroll over it in the rain.
class Pedestrian : public Listed<Pedestrian> {
public:
    static constexpr float WalkSpeed = 1.3f, RunSpeed = 3.6f;  // m/s

    std::string gait = "Walk";
    float speed = WalkSpeed;

    bool IsOn(int zebra) const;  // or steps onto it now
    bool Stuck() const;          // behind a bus that does not move

    void OnEnable() override;
    void OnFrame(float dt) override;

private:
    float blocked = 0;  // seconds
    bool atZebra = false;
};
