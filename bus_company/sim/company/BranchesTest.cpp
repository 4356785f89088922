/*
 * Checks how the company gains room for its buses, by enlarging the home garage or opening pools
 * in other cities, and how buses move between them. Each test starts with 20 billion in cash, acts
 * through the simulation, then reads back cash, books, capacity, routes and toasts. Home is
 * Surabaya (sby); an opened city such as Malang (mlg) adds its own slots, daily cost and routes.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Branches : public TestCompany {
protected:
    Branches() { GiveCash(20'000'000'000); }

    void GiveCash(Rupiah cash) { sim.S.cash = sim.S.openingCash = cash; }

    std::vector<std::string> Routes() const {
        std::vector<std::string> ids;
        for (const RouteDef& route : sim.D->routes)
            ids.push_back(route.id);
        return ids;
    }
};

TEST_F(Branches, MainGarageGrowsToItsLastLevel) {
    // The first upgrade costs more than this. The two below then use up exactly 2,000,000,000,
    // which leaves no cash and stands in the book as capex.
    GiveCash(499'999'999);
    EXPECT_FALSE(sim.UpgradeGarage());
    EXPECT_EQ(sim.S.garageLevel, 0);

    GiveCash(2'000'000'000);
    EXPECT_TRUE(sim.UpgradeGarage());
    EXPECT_TRUE(sim.UpgradeGarage());
    EXPECT_EQ(sim.Capacity(), 14);
    EXPECT_EQ(sim.S.cash, 0);
    EXPECT_EQ(sim.Book().capex, 2'000'000'000);
    EXPECT_FLOAT_EQ(sim.S.reputation, 3.3f);

    // A cost of 0 means that no level is left, not that the next one is free.
    EXPECT_EQ(sim.UpgradeCost(), 0);
    EXPECT_FALSE(sim.UpgradeGarage());
    EXPECT_THAT(toasts,
        ElementsAre("Not enough cash. Consider a bank loan", "Garage level 2! Capacity 9 buses",
            "Garage level 3! Capacity 14 buses", "Garage is at maximum level"));
}

TEST_F(Branches, CostMoreWhereLandIsDear) {
    struct Case {
        const char* city;
        int level;
        Rupiah cost;
    };
    // 1500 * 3'500'000 is 5,250,000,000, more than a 32-bit int holds, hence the ll. Levels 2 and
    // 3 of jkt cost the same.
    const Case cases[] = {
        {"jkt", 0, 800'000'000 + 1500 * 3'500'000ll},
        {"jkt", 1, 1'200'000'000 + 1500 * 3'500'000ll},
        {"jkt", 2, 2'500'000'000 + 3000 * 3'500'000ll},
        {"jkt", 3, 2'500'000'000 + 3000 * 3'500'000ll},
        {"mlg", 0, 800'000'000 + 1500 * 2'200'000ll},
        {"mdn", 0, 800'000'000 + 1500 * 1'300'000ll},
    };
    for (const Case& c : cases)
        EXPECT_EQ(sim.BranchCost(c.city, c.level), c.cost) << c.city << " " << c.level;
}

TEST_F(Branches, BringTheirRoutes) {
    int grown = 0;
    const Subscription heard = sim.OnGarageChanged.Listen([&] { grown++; });
    EXPECT_FALSE(sim.OpenBranch("sby")) << "there is the company itself";
    EXPECT_FALSE(sim.OpenBranch("nowhere"));
    EXPECT_TRUE(sim.OpenBranch("mlg"));
    EXPECT_FALSE(sim.OpenBranch("mlg"));
    // Three of the four calls were refused, and a refusal must not signal a change.
    EXPECT_EQ(grown, 1);
    EXPECT_EQ(sim.S.cash, 20'000'000'000 - sim.BranchCost("mlg", 0));
    EXPECT_EQ(sim.TotalCapacity(), 6 + 10);
    EXPECT_EQ(sim.DailyFixedCost(), 500'000 + 700'000);
    const auto all = ElementsAre("sby-mlg", "sby-slo", "sby-jkt", "sby-dps", "mlg-sby", "mlg-kdr");
    EXPECT_THAT(Routes(), all);

    EXPECT_TRUE(sim.UpgradeBranch("mlg"));
    EXPECT_EQ(toasts.back(), "Pool Malang level 2! Capacity 20 buses");
    EXPECT_EQ(sim.CapacityOf("mlg"), 20);
    EXPECT_FALSE(sim.UpgradeBranch("jkt"));

    sim.Quit();
    CorvaData::Forget();
    ASSERT_TRUE(sim.Load());
    EXPECT_THAT(Routes(), all);
    EXPECT_TRUE(sim.D->Home("jkt")->trimmed);
}

TEST_F(Branches, TakeBusesFromEachOther) {
    sim.OpenBranch("mlg");
    BusState& bus = AddBusOn("sby-mlg");
    // Both buses have slot 0, but in different pools, so the newcomer has to take slot 1 in
    // Malang.
    bus.slot = 0;
    AddBus().pool = "mlg";
    sim.S.buses[1].slot = 0;
    const Rupiah cash = sim.S.cash;

    // 100 km need 20 litres of diesel, and Rp 2,500 each for the rest.
    EXPECT_TRUE(sim.MoveBus(bus.uid, "mlg"));
    // That is 250,000 for the distance and 200,000 for the diesel, or 10,000 a litre.
    EXPECT_EQ(sim.S.cash, cash - 450'000);
    EXPECT_EQ(sim.Book().Revenue(), -450'000) << "a cost, so nobody pays tax for it";
    EXPECT_EQ(sim.CityOf(bus), "Malang");
    EXPECT_EQ(bus.slot, 1);
    // The old route starts in Surabaya, so the bus loses it and its price. Further down sby-slo
    // survives the move, as it starts where the bus arrives.
    EXPECT_EQ(bus.routeId, "");
    EXPECT_EQ(bus.ticketPrice, 0);
    EXPECT_FALSE(sim.MoveBus(bus.uid, "mlg"));

    bus.routeId = "sby-slo";
    EXPECT_TRUE(sim.MoveBus(bus.uid, "jkt")) << "no branch there, so it comes home";
    EXPECT_EQ(sim.CityOf(bus), "Surabaya");
    EXPECT_EQ(bus.routeId, "sby-slo");
    EXPECT_EQ(toasts.back(), "Medium bus (L 1234 AB) moved to pool Surabaya");
}

TEST_F(Branches, RefuseBusesThatCannotCome) {
    sim.OpenBranch("mlg");
    BusState& bus = AddBus();
    auto refusal = [&] {
        EXPECT_FALSE(sim.MoveBus(bus.uid, "mlg"));
        return toasts.back();
    };
    // One rupiah less than the move costs. The obstacles pile up from here on, so the answers also
    // show the order of the checks: status, then room, then cash.
    sim.S.cash = 449'999;
    EXPECT_EQ(refusal(), "Not enough cash");
    for (int i = 0; i < 10; i++)
        AddBus().pool = "mlg";
    EXPECT_EQ(refusal(), "Pool Malang is full (10 buses)");
    bus.status = BusStatus::Workshop;
    EXPECT_EQ(refusal(), "Bus must be parked in the garage to move");
    EXPECT_EQ(bus.pool, "");
}

}  // namespace
