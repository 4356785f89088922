/*
 * Picks the buses on a trip whose route names the town; the pointers lead into sim.S.buses and
 * hold while its elements stay put.
 */
#include "bus_company/sim/tables/RestStops.h"

#include <algorithm>

std::vector<const BusState*> BusesVia(const CorvaSim& sim, std::string_view city) {
    std::vector<const BusState*> buses;
    for (const BusState& bus : sim.S.buses) {
        const RouteDef* route = sim.D->Route(bus.routeId);
        if (bus.status == BusStatus::OnTrip && route && std::ranges::count(route->via, city))
            buses.push_back(&bus);
    }
    return buses;
}
