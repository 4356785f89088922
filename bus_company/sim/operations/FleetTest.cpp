/*
 * Checks how buses are counted, placed, named and sold, with one branch in Malang beside the home
 * depot. A bus is also put into a pool without a branch, to see that it falls back to the depot.
 * The sale is followed from the refusal on the road to the books, the driver and the listeners.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Fleet : public TestCompany {
protected:
    Fleet() { sim.S.branches = {{"mlg"}}; }
};

TEST_F(Fleet, CountsABusWithoutABranchToTheHomeDepot) {
    for (const int slot : {0, 1, 3})
        AddBus().slot = slot;
    AddBus().pool = "mlg";
    sim.S.buses[1].pool = "jkt";  // no branch there
    EXPECT_EQ(sim.BusesIn(""), 3);
    EXPECT_EQ(sim.BusesIn("mlg"), 1);
    // The bus of the missing branch still holds slot 1 at home, so 2 is the first gap.
    EXPECT_EQ(sim.FreeSlot(), 2);
    EXPECT_EQ(sim.FreeSlot("mlg"), 0);
    EXPECT_EQ(sim.CityOf(sim.S.buses[1]), "Surabaya");
    EXPECT_EQ(sim.CityOf(sim.S.buses[3]), "Malang");

    EXPECT_EQ(sim.CapacityOf("mlg"), 10);
    EXPECT_EQ(sim.CapacityOf("jkt"), 0);
    sim.S.garageLevel = 99;
    EXPECT_EQ(sim.Capacity(), 14);
}

TEST_F(Fleet, ParksOnTheFirstPlaceWhenAllAreTaken) {
    // Eighty is the smallest number of places FreeSlot looks through.
    for (int slot = 0; slot < 80; slot++)
        AddBus().slot = slot;
    EXPECT_EQ(sim.FreeSlot(), 0);
}

TEST_F(Fleet, TakesPlatesFromTheHomeRegion) {
    EXPECT_EQ(sim.PlateFor(1), "L 7037 BI");
    sim.S.homeBase = "mlg";
    EXPECT_EQ(sim.PlateFor(100), "N 8700 WF");
    sim.S.homeBase = "atlantis";
    // An unknown home falls back to the four built-in regions, picked by uid % 4: 1 is W and 10 is
    // N.
    EXPECT_EQ(sim.PlateFor(1), "W 7037 BI");
    EXPECT_EQ(sim.PlateFor(10), "N 7370 KX");
}

TEST_F(Fleet, SellsAParkedBusForLessThanItsBookValue) {
    BusState& bus = AddBusOn("sby-mlg");
    const StaffState& driver = sim.S.staff[0];
    bus.status = BusStatus::OnTrip;
    EXPECT_FALSE(sim.Sell(bus.uid));

    // Who hears of the sale still sees the bus.
    std::string sold;
    const Subscription heard = sim.OnBusRemoved.Listen(
        [&](const BusState& gone) { sold = gone.plate; });
    bus.status = BusStatus::Parked;
    bus.condition = 40;
    EXPECT_TRUE(sim.Sell(bus.uid));
    EXPECT_EQ(sold, "L 1234 AB");
    EXPECT_TRUE(sim.S.buses.empty());
    EXPECT_EQ(driver.busUid, -1);

    EXPECT_EQ(sim.S.cash, 2'400'000'000);
    EXPECT_EQ(sim.Book().assetSale, 400'000'000);
    // Book value 500 million less the 400 million received.
    EXPECT_EQ(sim.Book().depreciation, 100'000'000);
    EXPECT_THAT(toasts, ElementsAre("Bus must be parked in the garage to sell",
                            "Medium bus (L 1234 AB) sold for Rp 400.000.000"));
    EXPECT_FALSE(sim.Sell(1));
}

}  // namespace
