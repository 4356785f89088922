/*
 * Checks which words the board takes from a bus's record, without building a board: a charter
 * comes before a waiting route, that before the present one, and the company's name is the last
 * resort.
 */
#include "bus_company/bodywork/RouteBoard.h"
#include "bus_company/sim/TestCompany.h"

namespace {

class Board : public TestCompany {};

TEST_F(Board, SaysWhereTheBusGoesNext) {
    sim.S.companyName = "Jaya Trans";
    const std::vector<RouteDef>& routes = sim.D->RoutesOf("sby");
    const RouteDef &now = routes[0], &later = routes[1];
    // This holds for routes that name their start; for others TextFor would put the home city.
    const auto words = [](const RouteDef& route) { return Upper(route.from + " - " + route.to); };
    struct Case {
        const char* what;
        std::string route, waiting;
        BusStatus status;
        std::string board;
    };
    const Case cases[] = {
        {"its route", now.id, "", BusStatus::Parked, words(now)},
        {"a new schedule waits for its return", now.id, later.id, BusStatus::OnTrip, words(later)},
        {"a group has hired it", now.id, later.id, BusStatus::Charter, "TOUR CHARTER"},
        {"a route that is gone", "nowhere", "", BusStatus::Parked, "Jaya Trans"},
    };
    // One bus serves the cases in turn, so each sets the four fields anew.
    BusState& bus = AddBus();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        bus.routeId = c.route;
        bus.pendSched = !c.waiting.empty();
        bus.pendRoute = c.waiting;
        bus.status = c.status;
        EXPECT_EQ(RouteBoard::TextFor(sim, bus), c.board);
    }
}

}  // namespace
