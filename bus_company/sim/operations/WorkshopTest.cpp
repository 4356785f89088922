/*
 * Checks the workshop through a test company: prices and hours of a service, its refusals, the
 * automatic service with its threshold, breakdown chances, and care on days off. Expected values
 * are worked out from the game's rules, so a change of balance shows up here.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Workshop : public TestCompany {};

TEST_F(Workshop, AsksForDamageAndAge) {
    BusState& bus = AddBus("sleeper");  // its service costs 10,000,000
    bus.condition = 30;
    bus.year = 2022;
    EXPECT_EQ(sim.ServiceCost(bus), 9'900'000);
    // 2 + 8 x 0.7 = 7.6 hours; two mechanics divide that by 1 + 2 x 0.5.
    EXPECT_FLOAT_EQ(sim.ServiceHours(bus), 7.6f);
    AddStaff(StaffRole::Mechanic);
    AddStaff(StaffRole::Mechanic);
    EXPECT_FLOAT_EQ(sim.ServiceHours(bus), 3.8f);
}

TEST_F(Workshop, ServesABusThatIsAtHome) {
    BusState& bus = AddBus("sleeper");
    bus.condition = 30;
    bus.year = 2017;
    const Rupiah cost = sim.ServiceCost(bus);

    bus.status = BusStatus::OnTrip;
    EXPECT_FALSE(sim.Service(bus.uid));
    bus.status = BusStatus::Parked;
    sim.S.cash = cost - 1;
    EXPECT_FALSE(sim.Service(bus.uid));
    EXPECT_THAT(
        toasts, ElementsAre("Bus must be parked in the garage", "Not enough cash for service"));

    sim.S.cash = cost;
    EXPECT_TRUE(sim.Service(bus.uid));
    EXPECT_EQ(sim.S.cash, 0);
    EXPECT_EQ(bus.status, BusStatus::Workshop);
    sim.S.autoService = false;
    Play(7.6);
    EXPECT_EQ(bus.status, BusStatus::Parked);
    // 96 - 10 x 1.2, since the game starts in 2027.
    EXPECT_EQ(bus.condition, 84);  // as good as ten years allow
}

TEST_F(Workshop, TakesWornBusesByItselfWhileThereIsMoney) {
    BusState& bus = AddBusOn("sby-mlg");
    sim.S.minute = 60;
    bus.condition = 34;
    // The automatic service wants more than its price and five days of fixed costs. Exactly that
    // much is too little, so the bus departs instead.
    const Rupiah enough = sim.ServiceCost(bus) + 5 * sim.DailyFixedCost();

    sim.S.cash = enough;
    sim.Tick(0);
    EXPECT_EQ(bus.status, BusStatus::Boarding);
    bus.status = BusStatus::Parked;
    // Frees the 07:00 slot again, so that the bus could depart and the extra rupiah alone decides.
    bus.lastSlot = -1;
    sim.S.cash = enough + 1;
    sim.Tick(0);
    EXPECT_EQ(bus.status, BusStatus::Workshop);
}

TEST_F(Workshop, StepsItsThreshold) {
    sim.S.autoServiceAt = 0;
    EXPECT_EQ(sim.AutoServiceAt(), 35);
    for (const int expected : {40, 45, 50, 55, 60, 60}) {
        sim.StepAutoService(+1);
        EXPECT_EQ(sim.AutoServiceAt(), expected);
    }
    sim.S.autoServiceAt = 20;
    sim.StepAutoService(-1);
    EXPECT_EQ(sim.AutoServiceAt(), 20);
}

TEST_F(Workshop, KnowsHowOftenBusesBreakDown) {
    struct Case {
        float condition, chance;
    };
    BusState& bus = AddBus();
    // Just under 55 the falling line is almost at zero, 0.385 x 0.1 / 55 = 0.0007; at 55 the flat
    // 0.01 takes over.
    for (const Case& c :
        {Case{0, 0.385f}, Case{25, 0.21f}, Case{54.9f, 0.0007f}, Case{55, 0.01f}}) {
        SCOPED_TRACE(c.condition);
        bus.condition = c.condition;
        EXPECT_NEAR(sim.BreakdownChance(bus), c.chance, 0.00001);
    }
    sim.S.events.push_back({.endDay = 2, .breakdownMul = 3});
    // Starts tomorrow, so only the first event counts today: 0.01 x 3 = 0.03.
    sim.S.events.push_back({.startDay = 1, .endDay = 2, .breakdownMul = 5});
    EXPECT_NEAR(sim.BreakdownChance(bus), 0.03, 0.00001);
}

TEST_F(Workshop, LooksAfterBusesOnTheirDayOff) {
    BusState& bus = AddBusOn("sby-mlg");
    // Day 0 is a Friday, so a weekend bus stays at home and is cared for. It gains less from 85
    // than from 80, and stops at 90.
    bus.dayMask = CorvaSim::Weekends;
    bus.condition = 80;
    AddStaff(StaffRole::Mechanic);
    AddStaff(StaffRole::Mechanic);
    Play(1);
    EXPECT_NEAR(bus.condition, 80.95, 0.001);
    bus.condition = 85;
    Play(1);
    EXPECT_NEAR(bus.condition, 85.25, 0.001);
    bus.condition = 89.9f;
    Play(1);
    EXPECT_EQ(bus.condition, 90);
}

}  // namespace
