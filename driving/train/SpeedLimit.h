#pragma once

#include "engine/canvas/Text.h"
#include "engine/physics/Contact.h"

// The speed limit's sign on the screen. It costs a part of the fee to drive faster.
class SpeedLimitUI : public Component {
public:
    static inline Ref<SpeedLimitUI> Instance;

    Ref<Text> speedLimitText;
    int limit = 80;  // km/h

    void SetSpeedLimit(int speedLimit);
    bool Exceeded(float kmh) const { return kmh > float(limit) + 3; }

    void OnCreate() override { Instance = this; }
};

// Beside the track or road: from here on it holds.
class SpeedLimitTrigger : public Component {
public:
    int speedLimit = 80;  // km/h

    void OnTrigger(const Contact& contact) override;
};
