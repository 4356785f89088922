#pragma once

#include "engine/objects/Object.h"

// Makes what is shown below its object solid, as it looks: kerbs, walls, benches, posts. That is
// only needed while somebody walks there, so it is switched on for that long.
class SolidGround : public Component {
public:
    static void SwitchAll(bool on);

    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<Ref<Object>> solid;
};
