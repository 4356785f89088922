#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

Rupiah CorvaSim::MinTicket(const BusState&, const std::string&) const {
    return 0;
}

Rupiah CorvaSim::MaxTicket(const BusState&, const std::string&) const {
    return 0;
}

Rupiah CorvaSim::ClampTicket(const BusState&, const std::string&, Rupiah) const {
    return 0;
}

float CorvaSim::SameRouteGapHours(const BusState&, const std::string&, int) const {
    return 0;
}

int CorvaSim::ForecastPassengers(const BusState&, const std::string&, Rupiah) const {
    return 0;
}

CorvaSim::Share CorvaSim::ShareForecast(const BusState&, const std::string&, Rupiah) const {
    return {};
}

Rupiah CorvaSim::ForecastTripCost(const BusState&, const std::string&) const {
    return 0;
}

bool CorvaSim::RouteOffered(const RouteDef&, const std::string&) const {
    return false;
}
