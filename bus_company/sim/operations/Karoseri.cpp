#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

bool CorvaSim::BuyChassis(const std::string&) {
    return false;
}

bool CorvaSim::SellChassis(int) {
    return false;
}

int CorvaSim::OrdersFor(const std::string&) const {
    return 0;
}

bool CorvaSim::PoolHasRoomForOrder(const std::string&) const {
    return false;
}

bool CorvaSim::OrderBody(int, const std::string&, const std::string&, int, bool, bool,
    const std::string&, const std::optional<InteriorSpec>&) {
    return false;
}

void CorvaSim::KaroseriTick(int) {}
