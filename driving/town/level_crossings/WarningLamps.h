#pragma once

#include "engine/objects/Object.h"

// Two groups of lamps that flash by turns, for as long as this is switched on.
class WarningLamps : public Component {
public:
    std::vector<Ref<Object>> left, right;
    float seconds = 0.55f;  // of each flash

    void OnEnable() override;
    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    void Show(bool leftOnes, bool rightOnes);

    float time = 0;
    bool showsLeft = false;
};
