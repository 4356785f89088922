#pragma once

#include "bus_company/shell/AdOffers.h"

// All that can be had for an advert right now, in one dialog.
class RewardsHub : public OverlayPart {
public:
    void Show();
    int Ready();  // the number of offers

private:
    // One row. One that is not ready only says why.
    struct Offer {
        std::string title, text, button, caption;
        bool ready = false;
        std::function<void()> watch;
    };
    std::vector<Offer> Offers();
};
