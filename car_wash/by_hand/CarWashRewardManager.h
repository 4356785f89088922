#pragma once

#include "engine/objects/Component.h"

// Turns a finished car into coins.
class CarWashRewardManager : public Component {
public:
    struct Receipt {
        int fare = 0, qualityBonus = 0, tip = 0, total = 0;
        float cleanliness = 0, shine = 0;  // 0 to 1
    };
    int baseFare = 35'000, tipPerfect = 10'000;
    float targetMinutes = 8;  // later there is no tip
    int LocalBalance = 0;     // what was earned while there was no wallet

    Receipt Calculate(float startDirt, float cleanliness, float polish, float seconds) const;
    void Pay(const Receipt& receipt);
    int Balance() const;

    void OnCreate() override;
};
