#pragma once

#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <string>

// Every purchase that fails for want of money ends here: an advert pays a little.
class CarWashCashOffer : public Component {
public:
    int baseReward = 50'000;
    Event<> OnShow, OnClose;

    int Reward() const;
    float Wait() const;  // seconds until the next one
    // Says that money is lacking, and shows the offer.
    void Refuse(const std::string& why = {});
    void Show() { OnShow(); }
    void Close() { OnClose(); }
    void Watch();
};
