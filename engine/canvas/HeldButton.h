#pragma once

#include "engine/objects/Component.h"

#include <string>

// Buttons marked "+" or "-" go on while they are held. It sits on the root of a screen: a step may
// well build its button anew.
class HeldButton : public Component {
public:
    void OnFrame(float) override;

private:
    std::string name;  // of the one that is held
    float wait = 0;    // until its next step
};
