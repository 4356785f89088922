#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

void CorvaSim::RollEvents(int) {}

std::vector<const EventState*> CorvaSim::ActiveEvents() const {
    return {};
}

bool CorvaSim::IsBadEvent(const EventState&) {
    return false;
}
