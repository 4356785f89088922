/*
 * Checks the parts of passenger demand one at a time: waiting time, season and events, weekday,
 * fare, rivals and the company's own buses. Where a factor depends on the game state, the test
 * first sets the clock, events, rivals or buses, then compares the result with a number worked out
 * beforehand. Season factors take their date from sim.S.minute, so the clock must be set before
 * they are read.
 */
#include "bus_company/sim/TestCompany.h"

namespace {

// The month must be 1 to 12, since month - 1 is the index. The year has no leap day: May gives 120
// x 1440 = 172,800 minutes.
constexpr double MinutesTo(int month) {
    constexpr int days[] = {0, 31, 59, 90, 120, 151, 181, 212, 243, 273, 304, 334};
    return days[month - 1] * 1440.0;
}

class Demand : public TestCompany {};

TEST_F(Demand, GrowsWithTheHoursSinceTheLastBus) {
    struct Case {
        const char* what;
        int hour;
        double waited, passengers;
    };
    // Demand grows in proportion to the wait, but between two limits. An hour brings a quarter of
    // what 240 minutes bring, longer waits add nothing, and 10 minutes count as 30: 62.22 x 30 /
    // 240 = 7.78.
    const Case cases[] = {
        {"four hours in the morning", 7, 240, 62.22},
        {"nobody waits longer", 7, 99'999, 62.22},
        {"an hour", 7, 60, 15.56},
        {"somebody is always there", 7, 10, 7.78},
        {"at night", 26, 240, 27.78},
    };
    sim.S.minute = MinutesTo(5);
    const RouteDef route{.km = 100, .dailyDemand = 600};
    const BusModelDef spec{.cls = 2};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_NEAR(sim.WantedNoNoise(route, spec, 0.5f, c.hour, c.waited), c.passengers, 0.01);
    }
}

TEST_F(Demand, FollowsTheYear) {
    struct Case {
        int month;
        float mul;
    };
    for (const Case& c :
        {Case{2, 0.95f}, Case{5, 1}, Case{7, 1.25f}, Case{11, 0.95f}, Case{12, 1.1875f}}) {
        SCOPED_TRACE(c.month);
        sim.S.minute = MinutesTo(c.month);
        EXPECT_FLOAT_EQ(sim.SeasonMul("sby-mlg"), c.mul);
    }

    sim.S.minute = MinutesTo(5);
    const int today = sim.S.Day();
    // Running events multiply, so sby-mlg gets 2 x 3 = 6. The first and last day both count, and
    // the event that ended yesterday adds nothing.
    sim.S.events = {
        {.startDay = today, .endDay = today, .demandMul = 2},
        {.startDay = today, .endDay = today, .demandMul = 3, .routeId = "sby-mlg"},
        {.startDay = today - 2, .endDay = today - 1, .demandMul = 5},
    };
    sim.S.promoRoute = "sby-slo";
    sim.S.promoUntil = sim.S.minute + 1;
    EXPECT_FLOAT_EQ(sim.SeasonMul("sby-mlg"), 6);
    EXPECT_FLOAT_EQ(sim.SeasonMul("sby-slo"), 3);
    // Now the clock equals promoUntil and the promotion's 3 / 2 = 1.5 is gone, so that end is
    // exclusive.
    sim.S.minute++;
    EXPECT_FLOAT_EQ(sim.SeasonMul("sby-slo"), 2);
}

TEST_F(Demand, KnowsItsWeek) {
    EXPECT_FLOAT_EQ(CorvaSim::WeekdayMul(0), 1.25f);  // a Friday
    EXPECT_FLOAT_EQ(CorvaSim::WeekdayMul(2), 1.2f);
    EXPECT_FLOAT_EQ(CorvaSim::MaskDemandMul(CorvaSim::Weekdays), 0.97f);
    // A mask without any day still gives a mean over seven days, about 1.02, instead of no demand.
    EXPECT_FLOAT_EQ(CorvaSim::MaskDemandMul(0), 7.15f / 7);
}

TEST_F(Demand, FallsWithTheFare) {
    struct Case {
        const char* what;
        Rupiah price;
        float factor;
    };
    const Case cases[] = {
        {"what people are used to pay", 60'000, 1},
        {"a fifth more", 72'000, 0.644f},
        {"a few pay anything", 120'000, 0.12f},
        {"and a cheap bus has its limits", 30'000, 1.7f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_NEAR(sim.PriceFactor(*sim.D->Route("sby-mlg"), 2, c.price), c.factor, 0.0005);
    }
}

TEST_F(Demand, IsSharedWithRivals) {
    sim.S.competitors.clear();
    struct Case {
        int demand, companies;
        float weight;
    };
    // The weights fit 0.6 x sqrt(2 x companies): two companies give 0.6 x 2 = 1.2. A route without
    // demand still has one rival.
    for (const Case& c :
        {Case{100, 1, 0.8485f}, Case{300, 2, 1.2f}, Case{2000, 6, 2.0785f}, Case{0, 1, 0.8485f}}) {
        SCOPED_TRACE(c.demand);
        const RouteDef route{.dailyDemand = c.demand};
        EXPECT_EQ(sim.RivalsOn(route), c.companies);
        EXPECT_NEAR(sim.OthersOn(route), c.weight, 0.0001);
    }

    // Four buses on two routes, at the usual fare: 0.6 x sqrt(6) x 3 ^ 1.25 x 0.9 x 0.9375.
    sim.S.competitors = {{.routes = {"sby-mlg", "sby-jkt"},
        .fleet = 4,
        .priceMul = 1,
        .reputation = 3,
        .quality = 0.5f}};
    const RouteDef& route = *sim.D->Route("sby-mlg");
    // The listed company joins the four that the route's demand brings, which weigh 0.6 x sqrt(2 x
    // 4) = 1.6971.
    EXPECT_EQ(sim.RivalsOn(route), 5);
    EXPECT_NEAR(sim.OthersOn(route), 4.8956 + 1.6971, 0.0005);
}

TEST_F(Demand, IsSharedWithOwnBusesOfTheSameHours) {
    BusState& other = AddBusOn("sby-mlg");
    BusState& bus = AddBusOn("sby-mlg");
    struct Case {
        int hour, others, units;
    };
    // Buses up to three hours apart share passengers, also across midnight: 1 and 22 are three
    // hours apart, 7 and 11 are four. The count includes the asking bus.
    for (const Case& c :
        {Case{7, 10, 2}, Case{7, 11, 1}, Case{7, 23, 1}, Case{1, 22, 2}, Case{22, 1, 2}}) {
        SCOPED_TRACE(c.others);
        other.departHour = c.others;
        EXPECT_EQ(sim.OwnUnitsNear(bus, "sby-mlg", c.hour), c.units);
    }
    other.departHour = 7;
    other.autoDaily = false;
    EXPECT_EQ(sim.OwnUnitsNear(bus, "sby-mlg", 7), 1);
}

}  // namespace
