#pragma once

#include "engine/objects/Object.h"

#include <array>

// The wipers of a vehicle. They sweep while it rains and somebody drives, and always end a stroke at
// rest.
class CorvaWiper : public Component {
public:
    struct Arm {
        Ref<Object> object;
        float3 hub{0}, axis{0, 0, 1};  // in the space of the body
        float sweep = 80;              // degrees
    };
    std::array<Arm, 2> arms;  // set by the body
    bool driven = false;

    void OnFrame(float dt) override;

private:
    bool Wanted() const;

    float phase = 0;  // of a stroke, from 0 to 1
    bool moving = false;
};
