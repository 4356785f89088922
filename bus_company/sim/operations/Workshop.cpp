#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

float CorvaSim::BreakdownChance(const BusState&) const {
    return 0;
}

float CorvaSim::EventBreakdown() const {
    return 0;
}

void CorvaSim::BreakdownCheck(BusState&, const RouteDef&) {}

Rupiah CorvaSim::ServiceCost(const BusState&) const {
    return 0;
}

float CorvaSim::ServiceHours(const BusState&) const {
    return 0;
}

bool CorvaSim::Service(int, const std::string&) {
    return false;
}

void CorvaSim::FinishService(BusState&) {}

float CorvaSim::AutoServiceAt() const {
    return 0;
}

void CorvaSim::StepAutoService(int) {}

int CorvaSim::MechanicCount(int) const {
    return 0;
}

float CorvaSim::MechanicWearCut() const {
    return 0;
}

int CorvaSim::Age(const BusState&) const {
    return 0;
}
