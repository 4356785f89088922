#pragma once

#include "engine/canvas/Text.h"

#include <functional>

// The clock over the telephone's map.
class PhoneMapUI : public Component {
public:
    Ref<Text> clockText;
    std::function<double()> hour;  // of the day that it is out there; without it, the player's own

    void OnFrame(float) override;
};
