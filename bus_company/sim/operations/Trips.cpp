#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

void CorvaSim::StartLeg(BusState&) {}

void CorvaSim::ReturnLeg(BusState&) {}

void CorvaSim::Arrive(BusState&) {}

int CorvaSim::Passengers(const BusState&, const RouteDef&, const BusModelDef&, int) {
    return 0;
}

void CorvaSim::LegFinance(BusState&, const RouteDef&, int, int) {}

RouteStat& CorvaSim::RouteStatFor(const std::string&) {
    return S.routeStats.emplace_back();
}

double CorvaSim::TurnaroundMinutes(const BusState&) const {
    return 0;
}

float CorvaSim::FuelMul() const {
    return 0;
}
