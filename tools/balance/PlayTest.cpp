#include "tools/balance/Play.h"

#include "engine/base/TestWorld.h"
#include "tools/balance/Buses.h"

namespace {

class Balance : public TestWorld {};

// The main city, the easiest and the hardest. tools/try-balance shows all.
TEST_F(Balance, RewardsCareAndPunishesTheLackOfIt) {
    for (const char* home : {"sby", "jkt", "mnd"}) {
        SCOPED_TRACE(home);
        const Outcome sensible = Play(home, SensibleOwner, 300);
        EXPECT_GT(sensible.targets[0], 70);
        EXPECT_LT(sensible.value, 80'000'000'000) << "money must not come by itself";
        EXPECT_GE(Play(home, CarelessOwner, 300).bankrupt, 20);

        const Outcome content = Play(home, ContentOwner, 300);
        EXPECT_EQ(content.bankrupt, -1);
        EXPECT_GT(content.value, 0);
    }
}

TEST_F(Balance, MakesABranchAStepAndNotAFlood) {
    const Outcome::Year third = Play("sby", BranchingOwner, 3 * 365 + 1).years.back();
    EXPECT_LT(third.buses, 300);
    EXPECT_GT(third.branches, 0);
}

TEST_F(Balance, RewardsThinkingAboutEachBusAndItsFare) {
    constexpr int Days = 2 * 365 + 1;
    const Outcome sensible = Play("sby", SensibleOwner, Days);
    const double income = double(sensible.years.back().income);
    EXPECT_GT(income, 1.33 * double(Play("sby", OneModelOwner, Days).years.back().income));
    EXPECT_GT(income, 1.33 * double(Play("sby", OneFareOwner, Days).years.back().income));
    EXPECT_LT(sensible.idleCash, 1.5f) << "there must be something to spend it on";
    for (const Outcome::Year& year : sensible.years)
        EXPECT_LT(year.longestWait, 20) << "the next step must be in sight";
}

TEST_F(Balance, GivesEachKindOfBusARoadOfItsOwn) {
    const Wins wins = BestBuses();
    for (const char* kind : {"used Economy", "used Patas", "used Business", "new eko32",
             "new patas22", "new bisnis22", "new eks22", "new vip22", "new supereks21",
             "new sleeper21", "new combi", "new sleeper11", "new dd"})
        EXPECT_TRUE(wins.contains(kind)) << kind;
}

}  // namespace
