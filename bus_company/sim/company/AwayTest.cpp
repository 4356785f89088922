/*
 * Runs a small company through RunAway and compares the result with the state before it. Covered
 * are the limit on the hours, an ordinary absence, one without money, and the two claims.
 * PendingAwaySec and the overtime are set by hand where a test needs them, so no real time has to
 * pass.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::IsEmpty;

constexpr float Hour = 3600;

class Away : public TestCompany {};

TEST_F(Away, CountsUpToALimit) {
    struct Case {
        const char* what;
        int garageLevel;
        float overtime;
        float hours;
        float counted;
    };
    // The limit is 8 hours for the smallest garage and 20 for level 5. Overtime adds 4, and a
    // level beyond the table gets its last entry.
    const Case cases[] = {
        {"an hour is half a game day", 0, 0, 1, 1},
        {"a day away", 0, 0, 30, 8},
        {"overtime", 0, 4, 30, 12},
        {"a large garage", 5, 0, 30, 20},
        {"larger than any", 9, 0, 30, 20},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        sim.S.garageLevel = c.garageLevel;
        sim.S.offlineExtraHours = c.overtime;
        sim.PendingAwaySec = c.hours * Hour;
        const double minute = sim.S.minute;
        const CorvaSim::AwayResult away = sim.RunAway(sim.PendingAwaySec);
        EXPECT_EQ(away.usedSec, c.counted * Hour);
        EXPECT_EQ(away.capped, c.hours > c.counted);
        EXPECT_EQ(sim.S.minute - minute, c.counted * 720);
        EXPECT_EQ(sim.S.offlineExtraHours, 0);
        EXPECT_EQ(sim.PendingAwaySec, 0);
    }
}

// The buses that the player left in the yard are still there, and must not keep the others waiting.
TEST_F(Away, TheCompanyRunsOnAsUsual) {
    CorvaSim::Ports.InPool = CorvaSim::Ports.Arriving = [](int) { return true; };
    AddBusOn("sby-mlg").autoDaily = true;
    int reportedDays = 0;
    const Subscription heard = sim.OnDayClosed.Listen([&](int) { reportedDays++; });
    const Rupiah cash = sim.S.cash;

    const CorvaSim::AwayResult away = sim.RunAway(8 * Hour);
    EXPECT_EQ(away.days, 4);
    EXPECT_GE(away.trips, 8);
    EXPECT_GT(away.pax, 0);
    EXPECT_GT(away.revenue, 0);
    EXPECT_EQ(away.cashDelta, sim.S.cash - cash);
    EXPECT_EQ(away.cashDelta, away.opResult) << "no loans, no taxes yet";
    // Four days have gone by and the current one is still open, so day 3 is the last one closed.
    EXPECT_EQ(sim.S.lastClosedDay, 3);
    // Days closed during an absence are not announced one by one.
    EXPECT_EQ(reportedDays, 0);
    EXPECT_THAT(toasts, IsEmpty());
    EXPECT_THAT(sim.S.events, IsEmpty());
    EXPECT_EQ(ToJson(*CorvaSim::Peek()), ToJson(sim.S));

    EXPECT_EQ(sim.AwayBonus(), away.opResult);
    EXPECT_TRUE(sim.ClaimAwayBonus("advert"));
    EXPECT_FALSE(sim.ClaimAwayBonus("another"));
    // The result came in once while away and a second time as the bonus.
    EXPECT_EQ(sim.S.cash, cash + 2 * away.opResult);
}

TEST_F(Away, NobodyGoesBankruptMeanwhile) {
    AddBusOn("sby-mlg");
    // Both are set, so the day does not seem to have lost money already.
    sim.S.cash = sim.S.openingCash = -1;
    sim.S.negativeCashDays = 44;
    const CorvaSim::AwayResult away = sim.RunAway(8 * Hour);
    EXPECT_EQ(away.trips, 0) << "there is no money for diesel";
    EXPECT_LT(away.opResult, 0);
    EXPECT_EQ(sim.AwayBonus(), 0);
    EXPECT_FALSE(sim.S.bankrupt);
    // The days away do not add to the count of days in debt.
    EXPECT_EQ(sim.S.negativeCashDays, 44);

    // A bankrupt company stands still: SimulateAway returns before it moves the clock.
    sim.S.bankrupt = true;
    EXPECT_EQ(sim.RunAway(8 * Hour).days, 0);
}

TEST_F(Away, OvertimeIsBoughtOnceForTheNextTime) {
    EXPECT_TRUE(sim.ClaimOvertime("advert"));
    EXPECT_FALSE(sim.ClaimOvertime("another"));
    EXPECT_EQ(sim.OfflineCapHoursNow(), 12);
    sim.RunAway(Hour);
    // This claim was spent above, whereas "another" was refused before it was used and so is still
    // good.
    EXPECT_FALSE(sim.ClaimOvertime("advert"));
    EXPECT_TRUE(sim.ClaimOvertime("another"));
}

}  // namespace
