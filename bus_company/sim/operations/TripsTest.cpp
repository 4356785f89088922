#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::Contains;
using testing::HasSubstr;

class Trips : public TestCompany {
protected:
    // Runs one leg with ten passengers and tells what has changed.
    struct Leg {
        Rupiah cost = 0;
        float wear = 0;
        float fatigue = 0;
        float reputation = 0;
    };
    Leg Drive(BusState bus) {
        StaffState& driver = *sim.Staff(bus.driverUid);
        driver.fatigue = 0;
        sim.S.reputation = 3;
        bus.tripStart = ++trips;
        const float before = bus.condition;
        sim.LegFinance(bus, *sim.D->Route(bus.routeId), 10, 0);
        return {bus.tripCost, before - bus.condition, driver.fatigue, sim.S.reputation};
    }

private:
    int trips = 0;
};

// An executive bus to Solo: 250 km and 4 hours each way, for 200,000 rupiah. Passengers give us
// 3 ^ 1.25 x (0.6 x 0.8 + 0.6) = 4.264, against 5.552 for PO Kenanga Jaya (cheap, but shabby) and
// 1.470 for the small companies. So at 07:00 on a rainy Friday, 0.378 x 450 x 0.51 x 0.95 x 0.207 x
// 1.25 of them would come, and luck takes or gives a few.
TEST_F(Trips, EarnExactlyWhatTheRulesSay) {
    BusState& bus = AddBusOn("sby-slo", "exec");
    StaffState& driver = sim.S.staff[0];
    float fatigue = 0;
    const Subscription home = sim.OnBusArrived.Listen(
        [&](const BusState&) { fatigue = driver.fatigue; });

    Play(12);
    EXPECT_EQ(bus.status, BusStatus::Parked);
    EXPECT_EQ(bus.paxOut, 20);
    EXPECT_EQ(bus.paxBack, 16);
    EXPECT_EQ(bus.tripRevenue, 36 * 200'000);
    // Each way: 61.88 litres, the toll, and 100,000 for the driver, 100 a km and 50,000 for help.
    EXPECT_EQ(bus.tripCost, 2 * (618'812 + 200'000 + 175'000));
    EXPECT_EQ(bus.lastTripProfit, 5'212'376);
    EXPECT_EQ(sim.S.cash, 2'000'000'000 + 5'212'376);
    EXPECT_EQ(driver.trips, 1);

    EXPECT_FLOAT_EQ(bus.km, 500);
    EXPECT_FLOAT_EQ(bus.condition, 100 - 2 * 0.84f);  // 250 x 0.003, and 12% without a day off
    EXPECT_FLOAT_EQ(fatigue, 2 * 4 * 4.5f);
    EXPECT_NEAR(sim.S.reputation, 3.1121, 0.00005);
    EXPECT_NEAR(bus.tripEnd - bus.tripStart, 60 * (2 * 4 * 1.06 + 1), 0.001);
    EXPECT_EQ(bus.readyAt, sim.S.minute - 56 + 100);  // it came home at 17:04

    const DayBook& book = sim.Book();
    EXPECT_EQ(book.trips, 1);
    EXPECT_EQ(book.pax, 36);
    EXPECT_EQ(book.seats, 64);
    const RouteStat& stat = sim.RouteStatFor("sby-slo");
    EXPECT_EQ(stat.profit, 5'212'376);
    EXPECT_EQ(stat.arrivals, 1);
}

TEST_F(Trips, LeaveTheNextBusOnlyThoseWhoCameSince) {
    BusState& first = AddBusOn("sby-slo", "exec");
    BusState& second = AddBusOn("sby-slo", "exec");
    sim.TryDepart(first.uid, true);
    sim.S.minute += 20;
    sim.TryDepart(second.uid, true);
    EXPECT_GT(first.paxOut, 20);
    EXPECT_NEAR(second.paxOut, first.paxOut / 8.0, 2);  // half an hour's worth, not four hours'
}

TEST_F(Trips, BookALegOnce) {
    BusState& bus = AddBusOn("sby-mlg");
    const RouteDef& route = *sim.D->Route("sby-mlg");
    sim.LegFinance(bus, route, 10, 0);
    const std::string once = ToJson(sim.S);
    sim.LegFinance(bus, route, 10, 0);
    EXPECT_EQ(ToJson(sim.S), once);
}

TEST_F(Trips, DependOnBusAndCrew) {
    const BusState plain = AddBusOn("sby-dps");  // 400 km, 10 hours
    const Leg usual = Drive(plain);
    EXPECT_EQ(usual.cost, 792'079 + 100'000 + 100'000 + 40'000 + 50'000);

    BusState worn = plain;
    worn.condition = 50;
    EXPECT_EQ(Drive(worn).cost, usual.cost);
    worn.condition = 49;
    EXPECT_EQ(Drive(worn).cost, usual.cost + 95'050);  // 12% more fuel

    BusState rested = plain;
    rested.dayMask = CorvaSim::Weekdays;
    EXPECT_NEAR(usual.wear, Drive(rested).wear * 1.12, 0.0001);
    AddStaff(StaffRole::Mechanic);
    EXPECT_NEAR(Drive(plain).wear, usual.wear * 0.9, 0.0001);

    BusState crewed = plain;
    crewed.conductorUid = AddStaff(StaffRole::Conductor).uid;
    EXPECT_EQ(Drive(crewed).cost, usual.cost - 50'000);
    EXPECT_NEAR(Drive(crewed).reputation, usual.reputation + 0.04 * 0.12, 0.0005);

    BusState doubled = plain;
    doubled.driver2Uid = AddStaff().uid;
    EXPECT_FLOAT_EQ(usual.fatigue, 45);
    EXPECT_FLOAT_EQ(Drive(doubled).fatigue, 22.5f);
    EXPECT_NEAR(Drive(doubled).reputation, usual.reputation + 0.04 * (0.08 + 0.12), 0.0005);
}

TEST_F(Trips, EndInTheWorkshopAfterABreakdown) {
    BusState& bus = AddBusOn("sby-mlg");
    bus.condition = 0;
    sim.S.events.push_back({.endDay = 1, .breakdownMul = 100});
    bus.status = BusStatus::OnTrip;
    bus.tripEnd = 100;
    sim.S.minute = 50;
    sim.Tick(1);
    EXPECT_EQ(bus.tripEnd, 220);
    EXPECT_EQ(bus.condition, 5);
    EXPECT_THAT(toasts, Contains(HasSubstr("broke down! Emergency repair Rp ")));
    const Rupiah repair = sim.Book().emergency;
    EXPECT_GE(repair, 3'000'000);
    EXPECT_LE(repair, 15'000'000);

    sim.S.minute = 220;
    sim.Tick(1);
    EXPECT_EQ(bus.status, BusStatus::Broken);
    EXPECT_EQ(bus.serviceUntil, 220 + 8 * 60);
    EXPECT_EQ(bus.lifeTrips, 1);
}

// An update of the game may take a route away.
TEST_F(Trips, EndWellOnARouteThatIsGone) {
    BusState& away = AddBusOn("sby-mlg");
    BusState& parked = AddBusOn("sby-mlg");
    away.status = BusStatus::Boarding;
    away.tripEnd = 100;
    away.routeId = parked.routeId = "gone";
    Play(3);
    EXPECT_EQ(away.status, BusStatus::Parked);
    EXPECT_EQ(away.lifeTrips, 1);
    EXPECT_EQ(parked.status, BusStatus::Parked);
    EXPECT_EQ(sim.S.cash, 2'000'000'000);
}

}  // namespace
