#include "bus_company/sim/TestCompany.h"

namespace {

// The first days of every player, frame by frame.
TEST_F(TestCompany, BuysABusAndLivesOnIt) {
    ASSERT_TRUE(sim.Buy(0));
    const int bus = sim.S.buses[0].uid;
    AddStaff(StaffRole::Driver);
    AddStaff(StaffRole::Conductor);
    sim.AutoAssignAllCrew();
    sim.SetSchedule(bus, {"sby-mlg", 40'000});

    sim.S.speed = 4;
    while (sim.S.Day() < 10)
        sim.Frame(1 / 60.0);
    EXPECT_GE(sim.S.buses[0].lifeTrips, 15);
    EXPECT_GT(sim.S.buses[0].lifeProfit, 0);
    EXPECT_EQ(sim.S.lastClosedDay, 9);

    Rupiah journal = 2'000'000'000;
    for (const Txn& entry : sim.S.ledger)
        journal += entry.cash;
    EXPECT_EQ(sim.S.cash, journal);

    sim.Quit();
    EXPECT_EQ(ToJson(*CorvaSim::Peek()), ToJson(sim.S));
}

}  // namespace
