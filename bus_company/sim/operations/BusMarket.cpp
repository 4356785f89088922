#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

const std::vector<BusState>& CorvaSim::Market() {
    static const std::vector<BusState> none;
    return none;
}

void CorvaSim::RefreshMarket(bool) {}

bool CorvaSim::Buy(int) {
    return false;
}
