/*
 * Checks what rival companies do on their days: cut or raise prices, buy buses, open routes, rest,
 * and leave crowded routes. The moves depend on a draw from the day and the length of the rival's
 * name, so the tests look for a day with the draw they need instead of setting it. They then call
 * CompetitorsAct for that day and compare the rival's state.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Competitors : public TestCompany {
protected:
    // Starts without rivals, so that those of a new game do not act or count on the routes.
    Competitors() { sim.S.competitors.clear(); }

    CompetitorState& AddRival(std::vector<std::string> routes) {
        return sim.S.competitors.emplace_back(CompetitorState{.name = "PO Rival",
            .routes = std::move(routes),
            .fleet = 4,
            .priceMul = 1,
            .reputation = 3});
    }

    // The first day on which that luck falls to names as long as "PO Rival".
    int DayWithLuck(float from, float below) const {
        // Rivals here last acted on day 0 and rest for five days, so no earlier day would do. The
        // 8 is the length of "PO Rival", and the draw must be the same one that the rival's move
        // makes.
        int day = 5;
        while (sim.Noise(day, 8, 21) < from || sim.Noise(day, 8, 21) >= below)
            day++;
        return day;
    }
};

TEST_F(Competitors, FightAStrongCompanyAndUseAWeakOne) {
    struct Case {
        const char* what;
        bool strong;  // the player, on their route
        float luckFrom, luckBelow;
        CompetitorState before;
        float priceMul;
        int fleet;
        size_t routes;
        bool moved;
    };
    const CompetitorState usual{
        .name = "PO Rival", .routes = {"sby-mlg"}, .fleet = 4, .priceMul = 1, .reputation = 3};
    auto with = [&](auto change) {
        CompetitorState rival = usual;
        change(rival);
        return rival;
    };
    // Exactly at the lowest price, where no further cut is made; the next one is at the highest.
    const CompetitorState cheap = with([](auto& rival) { rival.priceMul = 0.82f; });
    const CompetitorState dear = with([](auto& rival) { rival.priceMul = 1.15f; });
    const CompetitorState large = with([](auto& rival) { rival.fleet = 10; });
    // One draw serves all moves in turn. A draw below 0.25 would also allow a price cut, but this
    // needs a strong player, so against a weak one the rival buys a bus.
    const Case cases[] = {
        {"cuts its price", true, 0, 0.5f, usual, 0.95f, 4, 1, true},
        {"cannot go lower, so it buys a bus", true, 0, 0.25f, cheap, 0.82f, 5, 1, true},
        {"buys a bus", false, 0, 0.25f, usual, 1, 5, 1, true},
        {"has enough buses and opens a route", false, 0, 0.25f, large, 1, 10, 2, true},
        {"opens a route", false, 0.25f, 0.32f, usual, 1, 4, 2, true},
        {"asks for more", false, 0.32f, 1, usual, 1.03f, 4, 1, true},
        {"cannot ask for more", false, 0.32f, 1, dear, 1.15f, 4, 1, false},
        {"waits", true, 0.5f, 1, usual, 1, 4, 1, false},
    };
    BusState& bus = AddBusOn("sby-mlg");
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // Good reputation and a low fare give the player a large share of the route; the opposite
        // gives him a small one.
        sim.S.reputation = c.strong ? 5 : 0.5f;
        bus.ticketPrice = c.strong ? 25'000 : 60'000;
        sim.S.competitors = {c.before};
        const int day = DayWithLuck(c.luckFrom, c.luckBelow);
        sim.CompetitorsAct(day);

        const CompetitorState& rival = sim.S.competitors[0];
        EXPECT_FLOAT_EQ(rival.priceMul, c.priceMul);
        EXPECT_EQ(rival.fleet, c.fleet);
        EXPECT_EQ(rival.routes.size(), c.routes);
        // Waiting does not count as an action, so such a rival may try again the next day.
        EXPECT_EQ(rival.lastActionDay, c.moved ? day : 0);
        EXPECT_NE(rival.reputation, 3) << "it changes a little with every move or wait";
    }
    EXPECT_THAT(
        toasts, ElementsAre("Competitor PO Rival lowered its prices!",
                    "PO Rival opened a new route to Solo", "PO Rival opened a new route to Solo"));
}

TEST_F(Competitors, RestForFiveDays) {
    CompetitorState& rival = AddRival({"sby-mlg"});
    rival.lastActionDay = 10;
    // Four days after its last action the rival is skipped entirely, even its drift in reputation.
    sim.CompetitorsAct(14);
    EXPECT_EQ(rival.reputation, 3);
    sim.CompetitorsAct(15);
    EXPECT_NE(rival.reputation, 3);
}

TEST_F(Competitors, LeaveACrowdedRouteOneByOne) {
    // Having acted on day 100, they all rest on days 101 and 102, so what changes is the thinning
    // out alone.
    for (int i = 0; i < 5; i++)
        AddRival({"sby-mlg", "sby-slo"}).lastActionDay = 100;
    std::vector<CompetitorState>& rivals = sim.S.competitors;
    rivals[1].routes = {"sby-mlg"};
    rivals[1].reputation = 2.5f;  // the weakest, but it has nothing else
    // Strength is reputation times the root of the fleet: about 5.2 here against 6 for the usual
    // rival, so this one leaves first. The second rival has 5, but no other route.
    rivals[3].fleet = 3;
    rivals[4].fleet = 12;

    sim.CompetitorsAct(101);
    EXPECT_THAT(rivals[3].routes, ElementsAre("sby-slo"));
    EXPECT_EQ(sim.CompetitorsOnRoute("sby-mlg"), 4);
    // A fleet above the limit shrinks by one bus a day, from 12 to 11 and then 10.
    EXPECT_EQ(rivals[4].fleet, 11);
    sim.CompetitorsAct(102);
    EXPECT_EQ(sim.CompetitorsOnRoute("sby-mlg"), 3);
    EXPECT_EQ(rivals[4].fleet, 10);
    EXPECT_THAT(rivals[1].routes, ElementsAre("sby-mlg"));
}

}  // namespace
