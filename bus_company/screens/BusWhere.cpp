#include "bus_company/shell/CorvaUI.h"

#include <algorithm>

CorvaUI::Whereabouts CorvaUI::BusWhere(const BusState& bus) const {
    // A trip's time runs over the way out, the stay there and the way back.
    constexpr double Out = 0.47, Stay = 0.06;
    const std::string city = sim->CityOf(bus);
    const RouteDef* route = sim->D->Route(bus.routeId);
    const auto at = [&](float share) { return RoutePos(bus.routeId, share); };
    if (!route || CorvaSim::Ports.InPool(bus.uid)) return {at(0).pos, city};

    const double length = bus.tripEnd - bus.tripStart;
    const double share = length == 0 ? 0 : (sim->S.minute - bus.tripStart) / length;
    const bool returning = share > Out + Stay;
    const double way = returning ? 1 - (share - Out - Stay) / Out : share / Out;
    const Spot place = at(float(std::clamp(way, 0.0, 1.0)));
    return {place.pos, place.near, returning};
}
