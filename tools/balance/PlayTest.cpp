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
        EXPECT_GT(sensible.firstTarget, 80);
        EXPECT_LT(sensible.value, 80'000'000'000) << "money must not come by itself";
        EXPECT_GE(Play(home, CarelessOwner, 300).bankrupt, 20);

        const Outcome content = Play(home, ContentOwner, 300);
        EXPECT_EQ(content.bankrupt, -1);
        EXPECT_GT(content.value, 0);
    }
}

TEST_F(Balance, MakesABranchAStepAndNotAFlood) {
    const Outcome::Year third = Play("sby", BranchingOwner, 3 * 365 + 1).years.back();
    EXPECT_LT(third.buses, 100);
    EXPECT_GT(third.branches, 0);
}

TEST_F(Balance, GivesEachKindOfBusARoadOfItsOwn) {
    const auto wins = BestBuses({"sby", "jkt", "bdg", "mnd", "pdg", "mks"});
    for (const char* kind : {"Economy", "Patas", "Business", "vip22", "supereks21", "sleeper21",
             "combi", "sleeper11", "dd"})
        EXPECT_TRUE(wins.contains(kind)) << kind;
}

}  // namespace
