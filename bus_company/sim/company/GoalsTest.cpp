/*
 * Tests the two ladders of targets: the texts of their conditions, the days on which targets are
 * reached, the bonuses, and the counting of charters in older saves. The fixture subscribes to the
 * events of both ladders and writes them into one list, so the order between them can be checked
 * as well.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Goals : public TestCompany {
protected:
    std::vector<std::string> reached;
    // Must stand after the list: members are destroyed in reverse order, so the subscriptions end
    // before the list they write to.
    const Subscription hearTiers = sim.OnTier.Listen(
        [this](int tier) { reached.push_back("company " + std::to_string(tier)); });
    const Subscription hearTours = sim.OnTour.Listen(
        [this](int tier) { reached.push_back("tours " + std::to_string(tier)); });

    // "+" stands before what is met.
    static std::vector<std::string> Texts(const std::vector<CorvaSim::Condition>& conditions) {
        std::vector<std::string> texts;
        for (const CorvaSim::Condition& condition : conditions)
            texts.push_back((condition.met ? "+" : "") + condition.text);
        return texts;
    }

    // All that the first target asks for.
    void BecomeASuccess() {
        for (int i = 0; i < 20; i++)
            AddBus();
        sim.S.garageLevel = 3;
        // Shown as 4.2, which the target asks for; a new company is already free of debt.
        sim.S.reputation = 4.15f;
    }
};

TEST_F(Goals, NameWhatIsStillMissing) {
    EXPECT_THAT(Texts(sim.TierConditions(0)),
        ElementsAre("20 buses (0/20)", "Garage L4", "+Debt free", "Reputation 4.2+"));
    EXPECT_THAT(Texts(sim.TierConditions(1)),
        ElementsAre("40 buses (0/40)", "Pools on 3 islands (1/3)", "Reputation 4.5+"));
    EXPECT_THAT(Texts(sim.TierConditions(2)),
        ElementsAre("60 buses (0/60)", "All classes, Economy to Double Decker",
            "Routes to Sumatra and Bali", "Tour charter completed"));
    EXPECT_THAT(
        Texts(sim.TierConditions(3)), ElementsAre("80 buses (0/80)", "Company value Rp 100 B+"));

    // 60 charters meet the first two targets, where the count is capped at 10 and 50, but not the
    // 150 of the third.
    sim.S.chartersDone = 60;
    sim.S.charterVipDone = 4;
    sim.S.charterIslands = {"Java", "Bali", "Sumatra"};
    sim.S.charterRevenueEver = 1'250'000'000;
    EXPECT_THAT(Texts(sim.TourConditions(0)), ElementsAre("+10 tour charters completed (10/10)"));
    EXPECT_THAT(Texts(sim.TourConditions(1)),
        ElementsAre("+50 tour charters completed (50/50)", "5 VIP charters (4/5)"));
    EXPECT_THAT(Texts(sim.TourConditions(2)), ElementsAre("150 tour charters completed (60/150)",
                                                  "+Tour destinations on 3 islands (3/3)"));
    EXPECT_THAT(Texts(sim.TourConditions(3)), ElementsAre("300 tour charters completed (60/300)",
                                                  "Charter revenue Rp 10 B+ (now Rp 1.25 B)"));
}

TEST_F(Goals, AreReachedOneADay) {
    BecomeASuccess();
    // Shown as 4.1, so this one condition holds the target back.
    sim.S.reputation = 4.149f;
    sim.CheckSuccess(3);
    EXPECT_THAT(reached, IsEmpty());

    sim.S.reputation = 4.15f;  // the player reads 4.2
    sim.S.chartersDone = 50;
    sim.S.charterVipDone = 5;
    // Both ladders advance today. Day 5 brings the second tour target with its 50 charters and 5
    // VIP charters, and day 6 nothing, as the third needs 150.
    sim.CheckSuccess(4);
    EXPECT_TRUE(sim.S.success);
    EXPECT_EQ(sim.TierTitle(), "Successful PO");
    sim.CheckSuccess(5);
    sim.CheckSuccess(6);
    EXPECT_THAT(reached, ElementsAre("tours 1", "company 1", "tours 2"));
    EXPECT_THAT(sim.S.tierDay, ElementsAre(4, -1, -1, -1));
    EXPECT_THAT(sim.S.tourDay, ElementsAre(4, 5, -1, -1));
    EXPECT_THAT(reports, testing::Contains("corva_tier_1: day 4 bus 20"));
}

TEST_F(Goals, PayTheirBonusOnce) {
    EXPECT_FALSE(sim.ClaimTierBonus(1, false, ""));
    sim.S.successTier = 2;
    sim.S.tourTier = 1;
    const Rupiah cash = sim.S.cash;

    EXPECT_TRUE(sim.ClaimTierBonus(1, true, "advert"));
    EXPECT_FALSE(sim.ClaimTierBonus(1, false, ""));
    EXPECT_FALSE(sim.ClaimTierBonus(2, true, "advert")) << "one advert pays for one bonus";
    // The refused advert left the bonus unclaimed, so it can still be had without doubling.
    EXPECT_TRUE(sim.ClaimTierBonus(2, false, ""));
    EXPECT_TRUE(sim.ClaimTourBonus(1, false, ""));
    // Below the ladder, not yet reached, and past its end.
    for (const int tier : {0, 3, 5})
        EXPECT_FALSE(sim.ClaimTierBonus(tier, false, ""));
    // 1,000,000,000 of it is the doubled first bonus, paid by the advert.
    EXPECT_EQ(sim.S.cash - cash, 2'600'000'000);
    EXPECT_EQ(sim.Book().adIncome, 1'000'000'000);
}

TEST_F(Goals, RememberWhatOlderSavesHaveNotCounted) {
    sim.S.success = true;
    sim.S.successDay = 12;
    sim.Post("charter", 5'000'000, 5'000'000, "charter");
    sim.Post("charter", 7'000'000, 7'000'000, "charter");
    // Already 1 through success alone, while successTier is still 0.
    EXPECT_EQ(sim.PoTier(), 1);
    // The second round must not count the two charters again.
    for (int i = 0; i < 2; i++)
        sim.MigrateTiers();
    EXPECT_THAT(sim.S.tierDay, ElementsAre(12, -1, -1, -1));
    EXPECT_EQ(sim.S.chartersDone, 2);
    EXPECT_EQ(sim.S.charterRevenueEver, 12'000'000);

    // The journal may be too short, but the day books go back further.
    sim.S.ledger.clear();
    sim.S.chartersDone = 0;
    sim.S.charterBackfilled = false;
    sim.MigrateTiers();
    // Both charters were posted on the same day, and a day book with charter income counts as one.
    EXPECT_EQ(sim.S.chartersDone, 1);
}

}  // namespace
