#pragma once

#include "engine/canvas/Text.h"
#include "engine/physics/Contact.h"

// The speed limit's sign on the screen. Nobody enforces it.
class SpeedLimitUI : public Component {
public:
    static inline Ref<SpeedLimitUI> Instance;

    Ref<Text> speedLimitText;
    int limit = 80;  // km/h

    void SetSpeedLimit(int speedLimit);

    void OnCreate() override { Instance = this; }
};

// Beside the track or road: from here on it holds.
class SpeedLimitTrigger : public Component {
public:
    int speedLimit = 80;  // km/h

    void OnTrigger(const Contact& contact) override;
};
