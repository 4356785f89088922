#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

void CorvaSim::RollEvents(int) {}

std::vector<const EventState*> CorvaSim::ActiveEvents() const {
    std::vector<const EventState*> active;
    for (const EventState& event : S.events) {
        if (event.startDay <= S.Day() && S.Day() <= event.endDay) active.push_back(&event);
    }
    return active;
}

bool CorvaSim::IsBadEvent(const EventState&) {
    return false;
}
