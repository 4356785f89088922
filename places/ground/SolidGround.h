#pragma once

#include "engine/base/Bounds.h"
#include "engine/objects/Object.h"

// Makes what is shown below its object solid, as it looks: kerbs, walls, benches, posts. That is
// only needed while somebody walks there, so it is switched on for that long.
class SolidGround : public Component {
public:
    static void SwitchOn(const Bounds& yard);  // only what can be reached from there
    static void SwitchOff();

    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<Ref<Object>> solid;
    static inline Bounds reach;
};
