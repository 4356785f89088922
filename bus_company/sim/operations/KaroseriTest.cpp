/*
 * Checks the way from a bought chassis to a bus in the fleet, with the money, messages and pool
 * places involved. The fixture gives the company 20 billion in cash, and its helpers buy a
 * chassis, order a standard body and close days until a given one. The tests follow one full order
 * with its costs, two orders that compete for a place, the refusals of OrderBody, and the loss on
 * a chassis that is sold again.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* Medium = "Sasis_02_Medium_Udara";  // for 1,132,500,000 rupiah
constexpr const char* Tronton = "Sasis_04_Tronton_A";

class Karoseri : public TestCompany {
protected:
    Karoseri() { sim.S.cash = sim.S.openingCash = 20'000'000'000; }

    int BuyChassis(const std::string& id = Medium) {
        EXPECT_TRUE(sim.BuyChassis(id));
        // Later checks of toasts then see only what came after the purchase.
        toasts.clear();
        return sim.S.chassisStock.back().uid;
    }

    bool Order(int chassis, const std::string& pool = {}) {
        return sim.OrderBody(chassis, "sleeper", "eks22", 32, true, false, pool);
    }

    // Closes the days before the given one, each at the first minute after it ended.
    // CloseUntil(51) closes day 50 last and so reaches the morning of day 51.
    void CloseUntil(int day) {
        for (int closed = sim.S.Day(); closed < day; closed++) {
            sim.S.minute = CorvaSave::LastMinuteOf(closed) + 1;
            sim.CloseDay(closed);
        }
    }
};

TEST_F(Karoseri, BuildsABusOnABoughtChassis) {
    const InteriorSpec interior{.builder = "arunika", .material = "leather"};
    const int chassis = BuyChassis();
    ASSERT_TRUE(sim.OrderBody(chassis, "sleeper", "eks22", 32, true, false, "atlantis", interior));
    EXPECT_TRUE(sim.S.chassisStock.empty());
    EXPECT_THAT(toasts, ElementsAre("Order placed. The bus will be ready in 51 days"));

    // A dear coachbuilder asks 25% more for body and seats; then come air conditioning, toilet and
    // leather on 32 seats.
    const Rupiah body = (440'000'000 + 32 * 4'000'000) / 4 * 5 + 100'000'000 + 20'000'000 +
                        32 * 600'000;
    // Body and seats cost 568,000,000, with the surcharge 710,000,000. The extras bring that to
    // 849,200,000, and with the chassis the total is 1,981,700,000.
    const Rupiah total = 1'132'500'000 + body;
    EXPECT_EQ(sim.S.cash, 20'000'000'000 - total);
    EXPECT_EQ(sim.Book().capex, total);
    // While the bus is being built, the order is worth all that was paid for it.
    EXPECT_EQ(sim.AssetValue(), total);

    // The driver must be there before delivery, for the new bus to be given one.
    const StaffState& driver = AddStaff();
    CloseUntil(50);
    EXPECT_THAT(sim.S.buses, IsEmpty());
    CloseUntil(51);
    ASSERT_EQ(sim.S.buses.size(), 1);
    const BusState& bus = sim.S.buses[0];
    EXPECT_EQ(bus.purchasePrice, total);
    // One day of a 10% yearly write-off, about 543,000 rupiah, is already gone on the day of
    // delivery.
    EXPECT_EQ(bus.bookValue, total - sim.Money(double(total) * 0.1f / 365))
        << "written off already";
    EXPECT_EQ(bus.condition, 100);
    EXPECT_EQ(bus.year, 2027);
    EXPECT_EQ(bus.driverUid, driver.uid);
    EXPECT_EQ(bus.interior, interior);
    EXPECT_EQ(sim.PoolOf(bus), "");
    EXPECT_EQ(sim.Spec(bus).seats, 30) << "the toilet takes two";
    EXPECT_TRUE(sim.S.karoseri.empty());
}

TEST_F(Karoseri, KeepsAPlaceForEachOrderedBus) {
    for (int i = 0; i < 4; i++)
        AddBus();
    EXPECT_TRUE(Order(BuyChassis()));
    EXPECT_TRUE(Order(BuyChassis()));
    // The pool has 6 places: 4 buses and 2 orders fill it. The third chassis is still bought; only
    // its body is refused.
    EXPECT_FALSE(Order(BuyChassis()));
    EXPECT_EQ(toasts.back(), "Pool Surabaya is full: 4 buses and 2 on order");

    // Used buses may take those places. Then the finished ones wait, the first one first.
    AddBus();
    const int first = sim.S.karoseri[0].uid;
    CloseUntil(10);
    EXPECT_EQ(sim.S.buses.size(), 6);
    ASSERT_EQ(sim.S.karoseri.size(), 1);
    // The order left over has the higher uid, so the earlier one was delivered.
    EXPECT_GT(sim.S.karoseri[0].uid, first);
    EXPECT_THAT(
        Concerns(), ElementsAre("Bus 9 Executive (L 7407 LG) is finished and joined your fleet!",
                        "A finished bus is waiting: the pool is full"));

    // The sale frees one place, and the next closed day fills it with the waiting bus: 6 - 1 + 1 =
    // 6.
    sim.Sell(sim.S.buses[0].uid);
    CloseUntil(11);
    EXPECT_EQ(sim.S.buses.size(), 6);
    EXPECT_TRUE(sim.S.karoseri.empty());
    EXPECT_THAT(Concerns(), ElementsAre("2 new buses joined your fleet!", "")) << "none waits now";
}

TEST_F(Karoseri, RefusesWhatCannotBeBuilt) {
    struct Case {
        const char *chassis, *model, *layout, *builder, *reason;
    };
    // The cases follow the order of the checks in OrderBody. An empty reason means that it fails
    // without a message.
    const Case cases[] = {
        {Medium, "rickshaw", "eks22", "", ""},
        {Medium, "sleeper", "hammock", "", ""},
        {Medium, "sleeper", "dd", "", ""},
        {Medium, "zt5dd", "dd", "", "This body does not fit this chassis"},
        {Medium, "exec", "eks22", "",
            "This body is no longer built. Coachbuilders only build the newest series"},
        {Medium, "sleeper", "eks22", "wira", "This coachbuilder does not build this body"},
        {Medium, "sleeper", "eks22", "nobody", "This coachbuilder does not build this body"},
        {Tronton, "zt5dd", "dd", "", "Not enough cash. Consider a bank loan"},
    };
    EXPECT_FALSE(Order(999));
    EXPECT_THAT(toasts, ElementsAre("Buy a chassis first"));
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.model) + " " + c.layout + " " + c.builder);
        sim.S.cash = 20'000'000'000;
        const int chassis = BuyChassis(c.chassis);
        // Cash is cut only after the chassis is bought. The earlier cases fail before the price is
        // looked at, so only the last one runs out of money.
        sim.S.cash = 900'000'000;
        std::optional<InteriorSpec> interior;
        if (*c.builder) interior = InteriorSpec{.builder = c.builder};
        EXPECT_FALSE(sim.OrderBody(chassis, c.model, c.layout, 48, false, false, "", interior));
        EXPECT_EQ(toasts.empty() ? "" : toasts.back(), c.reason);
        EXPECT_EQ(sim.S.cash, 900'000'000);
        // Chassis from earlier cases are still in stock, so the newest one is the one to look at.
        EXPECT_EQ(sim.S.chassisStock.back().uid, chassis);
    }
    EXPECT_TRUE(sim.S.karoseri.empty());
}

TEST_F(Karoseri, TakesAChassisBackForLess) {
    EXPECT_FALSE(sim.BuyChassis("Sasis_99"));
    const int chassis = BuyChassis();
    EXPECT_TRUE(sim.SellChassis(chassis));
    EXPECT_FALSE(sim.SellChassis(chassis));
    // A tenth of 1,132,500,000 is lost. The second sale fails and must pay nothing.
    EXPECT_EQ(sim.S.cash, 20'000'000'000 - 113'250'000);
    EXPECT_THAT(toasts, ElementsAre("Chassis sold for Rp 1.02 B"));

    sim.S.cash = 1'000'000'000;
    EXPECT_FALSE(sim.BuyChassis(Medium));
    EXPECT_EQ(toasts.back(), "Not enough cash. Consider a bank loan");
}

}  // namespace
