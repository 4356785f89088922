/*
 * Claims daily rewards under a clock that the tests set, and judges by the coins that reach the
 * wallet. Restart with a date begins a run at that time from the stored claim and streak, so a
 * test can walk through days, miss one or turn the clock back. Other cases cover a second process,
 * an edited streak and the ways in which an advert can end.
 */
#include "app/wallet/DailyRewardManager.h"

#include "app/start/AppPanelsTest.h"
#include "app/wallet/CurrencyManager.h"

#include <sys/wait.h>

namespace {

class DailyRewardTest : public AppPanelsTest {
protected:
    static DailyRewardManager& Reward() { return *FindOne<DailyRewardManager>(); }
    static bool Open() { return Reward().rewardPanel->Active(); }

    // Returns the gain, which is 0 for a refused claim.
    static int Claim() {
        const int before = CurrencyManager::Instance->coin;
        Reward().ClaimNormal();
        return CurrencyManager::Instance->coin - before;
    }
};

TEST_F(DailyRewardTest, GrowsFromDayToDay) {
    struct Case {
        const char* what;
        Date when;
        int coins;
    };
    const Case cases[] = {
        {"the first day", {2027, 1, 1, 12}, 100'000},
        {"only once a day", {2027, 1, 1, 23, 59}, 0},
        {"just before midnight", {2027, 1, 2, 23, 59}, 150'000},
        {"and just after", {2027, 1, 3, 0, 1}, 200'000},
        {"the fourth day", {2027, 1, 4, 9}, 300'000},
        {"the clock was set back", {2027, 1, 4, 8}, 0},
        {"the fifth day", {2027, 1, 5, 9}, 400'000},
        {"the sixth day", {2027, 1, 6, 9}, 600'000},
        {"the seventh day", {2027, 1, 7, 9}, 1'000'000},
        {"a new week", {2027, 1, 8, 9}, 100'000},
        {"its second day", {2027, 1, 9, 9}, 150'000},
        {"a day was missed", {2027, 1, 11, 9}, 100'000},
    };
    // Every row goes on from the claims stored by the rows before it, so their order matters.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Restart(c.when);
        EXPECT_EQ(Claim(), c.coins);
    }
}

TEST_F(DailyRewardTest, IsPaidOnceForAllModesThatAreOpen) {
    const pid_t otherMode = fork();
    // The child claims first and reports through its exit code whether it was paid.
    if (otherMode == 0) _exit(Claim() == 100'000 ? 0 : 1);
    int status = -1;
    waitpid(otherMode, &status, 0);
    EXPECT_EQ(status, 0);
    // This process was forked off before that claim and may still take the day for open. It must
    // not pay again.
    Reward().ClaimNormal();
    EXPECT_FALSE(Reward().canClaimToday);
    Pass(1);
    EXPECT_EQ(CurrencyManager::Instance->coin, 200'000);
}

TEST_F(DailyRewardTest, AnEditedStreakBeginsAnew) {
    Claim();
    // A streak of 6 would pay 1,000,000 and the true one 150,000. The digest no longer fits, so it
    // is the first day's 100,000.
    Preferences::SetInt("Game_Daily_Streak", 6);
    Preferences::Save();
    Restart({2027, 1, 2});
    EXPECT_EQ(Claim(), 100'000);
}

TEST_F(DailyRewardTest, OpensByItselfOnceARunButNotInTheFirst) {
    // The first run just notes that it has taken place.
    EXPECT_FALSE(Open());
    Restart();
    EXPECT_TRUE(Open());
    ChangeScene();
    EXPECT_FALSE(Open());
}

TEST_F(DailyRewardTest, CountsDownToMidnight) {
    Restart({2027, 1, 1, 23, 59, 50});
    Claim();
    Pass(2);
    // Slightly more than two of the ten seconds are gone and fractions are cut off, hence 7 and
    // not 8.
    EXPECT_EQ(Probe("Timer").Words(), "00:00:07");
    Pass(10);
    // Midnight has passed without a new start, so the countdown itself must have opened the second
    // day.
    EXPECT_EQ(Claim(), 150'000);

    // Goes back to the start of the day, before the claim at 23:59:50.
    Restart({2027, 1, 1});
    Reward().ShowDailyReward();
    EXPECT_EQ(Probe("Timer").Words(), "INVALID TIME SETTINGS");
}

TEST_F(DailyRewardTest, OnlyAWatchedAdvertDoublesIt) {
    struct Case {
        const char* outcome;
        int doubled, later;  // what is left to claim without an advert
    };
    const Case cases[] = {
        {"", 200'000, 0},
        {"late reward", 200'000, 0},
        {"no reward", 0, 100'000},
        {"no fill", 0, 100'000},
        {"fails to open", 0, 100'000},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.outcome);
        // Chooses how the adverts of this row end.
        Preferences::SetText("advert_outcome", c.outcome);
        Reward().Debug_ResetAll();
        Restart();
        Pass(2);

        const int before = CurrencyManager::Instance->coin;
        Reward().ClaimDouble();
        Pass(9);
        // The press succeeds if an advert has opened. Right after it the plain claim is still held
        // back, or a late reward could find the day already claimed.
        if (Probe("CloseAdvert").Press()) EXPECT_EQ(Claim(), 0) << "the advert may still pay";
        // Longer than the two seconds for which the claim waits after an advert.
        Pass(4);
        EXPECT_EQ(CurrencyManager::Instance->coin - before, c.doubled);
        EXPECT_EQ(Claim(), c.later);
    }
}

}  // namespace
