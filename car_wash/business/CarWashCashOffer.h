#pragma once

#include "engine/base/Event.h"
#include "engine/objects/Object.h"

// Every purchase that fails for want of money ends here: an advert pays a little.
class CarWashCashOffer : public Component {
public:
    int baseReward = 50'000;
    Event<> OnShow, OnClose;

    int Reward() const;
    float Wait() const;  // seconds until the next one
    void Show() { OnShow(); }
    void Close() { OnClose(); }
    void Watch();
};
