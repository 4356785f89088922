/*
 * Checks the fare limits, the waiting gap and the forecasts against worked numbers and against
 * what the game then does. The passenger forecast is compared with a real departure, and the
 * forecast for one more bus with the state after that bus was added. Routes that do not exist are
 * asked for as well, since the fare and cost functions must answer for them.
 */
#include "bus_company/sim/TestCompany.h"

namespace {

class Fares : public TestCompany {};

TEST_F(Fares, StayNearWhatPassengersKnow) {
    struct Case {
        const char* what;
        const char* route;
        Rupiah asked, fare;
    };
    // The upper limit for sby-slo is 1.5 x 125,000 = 187,500, or 37.5 steps, which rounds to 38
    // steps. On a missing route only the lower limit of one step is left.
    const Case cases[] = {
        {"as asked", "sby-slo", 123'456, 123'456},
        {"too cheap: 0.6 x 125,000 is the least", "sby-slo", 0, 75'000},
        {"too dear: half a step goes to the even side", "sby-slo", 999'999, 190'000},
        {"without a route", "", 0, 0},
        {"on a route that is gone", "gone", 0, 5'000},
    };
    BusState& bus = AddBus();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(sim.ClampTicket(bus, c.route, c.asked), c.fare);
    }
}

TEST_F(Fares, CountTheHoursSinceTheBusBefore) {
    BusState& other = AddBusOn("sby-mlg");
    BusState& bus = AddBusOn("sby-mlg");
    struct Case {
        int hour, others;
        float gap;
    };
    // Only a bus that left earlier shortens the wait. From 7 to 5 the next day are 22 hours, which
    // the window cuts to 4, while from 23 to 1 are 2.
    for (const Case& c : {Case{7, 7, 0.5f}, Case{7, 5, 2}, Case{5, 7, 4}, Case{1, 23, 2}}) {
        SCOPED_TRACE(c.others);
        other.departHour = c.others;
        EXPECT_EQ(sim.SameRouteGapHours(bus, "sby-mlg", c.hour), c.gap);
    }
}

// Without the luck of the day the forecast is what happens.
TEST_F(Fares, ForecastWhoWillCome) {
    CorvaData data = TestCatalogue();
    // With noise left in, the departure below could differ from the forecast by chance.
    data.economy.demandNoise = 0;
    Pack(data);
    sim.NewGame("PO Jaya", true, 0, "sby");
    BusState& bus = AddBusOn("sby-slo", "exec");
    bus.departHour = 6;
    bus.ticketPrice = 230'000;
    sim.ForecastMask = 1 << 5;  // today, a Friday
    const int forecast = sim.ForecastPassengers(bus, "sby-slo", 230'000);
    EXPECT_GT(forecast, 5);
    EXPECT_LT(sim.ForecastPassengers(bus, "sby-slo", 260'000), forecast);
    // Asking about 260,000 has left the real bus at its own fare.
    EXPECT_EQ(bus.ticketPrice, 230'000);

    ASSERT_TRUE(sim.TryDepart(bus.uid, true));
    EXPECT_EQ(bus.paxOut, forecast);
}

TEST_F(Fares, ForecastWhatOneMoreBusBrings) {
    BusState& bus = AddBusOn("sby-jkt");
    const CorvaSim::Share alone = sim.ShareForecast(bus, "sby-jkt", 375'000);
    EXPECT_EQ(alone.units, 1);
    EXPECT_FLOAT_EQ(alone.now, sim.MarketShare(bus, *sim.D->Route("sby-jkt"), sim.Spec(bus)));
    EXPECT_GT(alone.plus, alone.now);
    EXPECT_GT(alone.extraPax, 0);

    AddBusOn("sby-jkt");
    const CorvaSim::Share two = sim.ShareForecast(bus, "sby-jkt", 375'000);
    EXPECT_EQ(two.units, 2);
    // The share promised for two buses is the share they get once the second one is there.
    EXPECT_FLOAT_EQ(two.now, alone.plus);
    EXPECT_LT(two.extraPax, alone.extraPax);
}

TEST_F(Fares, ForecastTheCostOfATrip) {
    // The distance is 250 km: 250 x 100 = 25,000 on top of the driver's 100,000 makes the 125,000.
    // One way costs 1,000,000.
    const BusState& bus = AddBus("exec");
    // 62.5 litres, the driver's 100,000 and 100 a km, the toll, and 50,000 for help; twice.
    EXPECT_EQ(sim.ForecastTripCost(bus, "sby-slo"), 2 * (625'000 + 125'000 + 200'000 + 50'000));
    EXPECT_EQ(sim.ForecastTripCost(bus, "gone"), 0);
}

TEST_F(Fares, OfferInventedRoutesUnlessThePlayerWantsRealOnes) {
    const RouteDef& invented = *sim.D->Route("sby-dps");
    EXPECT_TRUE(sim.RouteOffered(invented));
    sim.S.realisticRoutes = true;
    EXPECT_FALSE(sim.RouteOffered(invented));
    EXPECT_TRUE(sim.RouteOffered(invented, "sby-dps"));
    EXPECT_TRUE(sim.RouteOffered(*sim.D->Route("sby-mlg")));
}

}  // namespace
