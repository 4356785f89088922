#pragma once

#include "bus_company/sim/CorvaSim.h"

// What there is to say of buses that come home. On a fast clock one does every second or two, so
// whoever tells the player of them gets the profit as well, and can sum up.
struct BusReturns {
    static inline Event<const std::string&, Rupiah> Told;  // what to say of this one; its profit

    static void Tell(const std::string& text, Rupiah profit) {
        if (!CorvaSim::Offline) Told(CorvaSim::SignFirst(text), profit);
    }
};
