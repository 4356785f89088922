/*
 * Rolls events on chosen days and checks what starts, how long it lasts and when it is forgotten.
 * Since luck is fixed for each day, DayWithLuck can search for a day that brings the wanted event,
 * with the same draw as RollEvents. The last test follows a spike into the demand of each route
 * and into another language.
 */
#include "bus_company/sim/company/MarketEvents.h"

#include "bus_company/sim/TestCompany.h"
#include "engine/base/TX.h"

namespace {

class MarketEvents : public TestCompany {
protected:
    // The first day from there on whose luck lies between the two.
    int DayWithLuck(int day, float from, float below) const {
        // Loops until a day fits, so the range must be one that the draw does reach.
        while (sim.Noise(day, 99, 1) < from || sim.Noise(day, 99, 1) >= below)
            day++;
        return day;
    }
};

// Counted from 0 on 1 January of a year without a leap day: 31 + 28 + 31 = 90 is 1 April.
constexpr int January = 0, April = 90, July = 181;  // their first days

TEST_F(MarketEvents, ComeWithTheCalendarAndWithLuck) {
    struct Case {
        const char* id;
        int day;
        int length;
    };
    // Day 170 is 20 June and day 351 is 18 December, the two starts of the school holidays.
    const Case cases[] = {
        {"lebaran", April, 10},
        {"holiday", 170, 14},
        {"holiday", 351, 14},
        {"fuel", DayWithLuck(July, 0, 0.06f), 7},
        {"spike", DayWithLuck(July, 0.06f, 0.12f), 2},
        {"rain", DayWithLuck(January, 0.12f, 0.16f), 3},
        {"complaint", DayWithLuck(July, 0.12f, 0.16f), 3},  // the weather is fine
        {"complaint", DayWithLuck(January, 0.16f, 0.19f), 3},
        {"promo", DayWithLuck(July, 0.19f, 0.22f), 3},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.id) + " on day " + std::to_string(c.day));
        // Leaves the event of this case at index 0; on a calendar day luck may add a second one
        // behind it.
        sim.S.events.clear();
        sim.RollEvents(c.day);
        ASSERT_FALSE(sim.S.events.empty());
        EXPECT_EQ(sim.S.events[0].id, c.id);
        EXPECT_EQ(sim.S.events[0].startDay, c.day);
        EXPECT_EQ(sim.S.events[0].endDay, c.day + c.length - 1);
    }
}

TEST_F(MarketEvents, AreNotDoubledAndAreForgottenAfterAMonth) {
    const int day = DayWithLuck(July, 0.16f, 0.19f);
    for (int i = 0; i < 2; i++)
        sim.RollEvents(day);
    EXPECT_EQ(sim.S.events.size(), 1);
    // Two rolls cost 0.15 each, though there is one event.
    EXPECT_FLOAT_EQ(sim.S.reputation, 2.7f) << "people go on complaining";

    // Day + 100 would have dropped the event, so its survival shows that nothing ran. The flag is
    // shared by all companies and must be put back.
    CorvaSim::Offline = true;
    sim.RollEvents(day + 100);
    CorvaSim::Offline = false;
    EXPECT_EQ(sim.S.events.size(), 1);
    // The complaint ends on day + 2, and 31 days later it is past the 30 remembered. Luck of 0.22
    // or more starts nothing new.
    sim.RollEvents(DayWithLuck(day + 2 + 31, 0.22f, 1));
    EXPECT_TRUE(sim.S.events.empty());
}

TEST_F(MarketEvents, ASpikeFillsTheBusesOfItsRoute) {
    const int day = DayWithLuck(July, 0.06f, 0.12f);
    // ActiveEvents goes by the company's clock, not by the day passed to RollEvents.
    sim.S.minute = CorvaSave::LastMinuteOf(day);
    std::vector<float> before;
    for (const RouteDef& route : sim.D->routes)
        before.push_back(sim.SeasonMul(route.id));

    sim.RollEvents(day);
    const EventState& spike = *sim.ActiveEvents().at(0);
    const RouteDef& busy = *sim.D->Route(spike.routeId);
    EXPECT_EQ(spike.desc, busy.to + " route demand +40% for 2 days");
    EXPECT_FALSE(CorvaSim::IsBadEvent(spike));
    TX::SetLookUp([](std::string_view english) { return "de: " + std::string(english); });
    EXPECT_EQ(WhatItBrings(sim, spike), "de: " + spike.desc) << "the language may have changed";
    // The look-up is shared, so it must not stay for other tests.
    TX::SetLookUp({});
    // Dividing by the value before the roll takes the season out and leaves what the spike adds.
    for (size_t i = 0; i < before.size(); i++) {
        const RouteDef& route = sim.D->routes[i];
        EXPECT_FLOAT_EQ(sim.SeasonMul(route.id) / before[i], &route == &busy ? 1.4f : 1);
    }
}

}  // namespace
