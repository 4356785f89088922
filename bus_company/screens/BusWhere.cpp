#include "bus_company/shell/CorvaUI.h"

#include <algorithm>

CorvaUI::Whereabouts CorvaUI::BusWhere(const BusState& bus) const {
    // A trip's time runs over the way out, the stay there and the way back.
    constexpr double Out = 0.47, Stay = 0.06;
    const std::string city = sim->CityOf(bus);
    const float2 pool = PlaceOf(city);
    if (!sim->D->Route(bus.routeId) || CorvaSim::Ports.InPool(bus.uid)) return {pool, city};

    const double length = bus.tripEnd - bus.tripStart;
    const double share = length == 0 ? 0 : (sim->S.minute - bus.tripStart) / length;
    const bool returning = share > Out + Stay;
    const double way = returning ? 1 - (share - Out - Stay) / Out : share / Out;
    const Spot place = RoutePos(bus.routeId, float(std::clamp(way, 0.0, 1.0)));
    // It glides out of its city, where the last moment still showed it.
    const float out = glm::smoothstep(0.0f, 1.0f, CorvaSim::Ports.ExitBlend(bus.uid));
    return {glm::mix(pool, place.pos, out), place.near, returning};
}
