#include "car_wash/business/BusinessEconomyManager.h"

#include <gtest/gtest.h>

namespace {

using DirtLevel = Customer::DirtLevel;

TEST(BusinessEconomy, AsksAFairPrice) {
    struct Case {
        const char* what;
        Customer customer;
        float discount, foam, satisfaction;
        int price;
    };
    const Case cases[] = {
        {"half a step goes to the even side",
            {.chosen = Customer::Busa, .dirtLevel = DirtLevel::Medium}, 1, 1, 0.5f, 29'000},
        {"nobody chose, and he is angry", {.dirtLevel = DirtLevel::Medium}, 1, 1, 0, 20'000},
        {"a little dust", {.chosen = Customer::Cepat}, 1, 1, 1, 23'000},
        {"all factors at once",
            {.chosen = Customer::Wax, .dirtLevel = DirtLevel::Heavy, .vip = true, .member = true},
            0.8f, 1.5f, 1, 92'500},
    };
    BusinessEconomyManager economy;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        economy.priceMultiplier = c.discount;
        EXPECT_EQ(economy.Price(c.customer, c.foam, c.satisfaction), c.price);
    }
}

TEST(BusinessEconomy, RewardsWhoeverGivesWhatWasAskedFor) {
    struct Case {
        const char* what;
        Customer customer;
        WashResult wash;
        int tip;
        float satisfaction;
    };
    const Customer pleased{.request = Customer::Wax, .chosen = Customer::Wax},
        wronged{.request = Customer::Wax, .chosen = Customer::Cepat, .vip = true};
    const Case cases[] = {
        {"the right package, and no spots", pleased, {}, 3'000, 1},
        {"he would have had it anyway", pleased, {.nobodyChose = true}, 0, 0.92f},
        {"the right package outweighs a spot", pleased, {.spots = 3, .spotsCleaned = 2}, 3'000, 1},
        {"a VIP with the wrong one pays twice for clean spots", wronged,
            {.spots = 2, .spotsCleaned = 2, .cleanedByPlayer = 1}, 8'000, 0.55f},
    };
    const BusinessEconomyManager economy;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(economy.Tip(c.customer, c.wash), c.tip);
        EXPECT_FLOAT_EQ(economy.Satisfaction(c.customer, c.wash), c.satisfaction);
    }
}

TEST(BusinessEconomy, NeverSpendsWhatIsNotThere) {
    BusinessEconomyManager economy;
    economy.ResetNew();
    EXPECT_FALSE(economy.Spend(0));
    EXPECT_FALSE(economy.Spend(150'001));
    EXPECT_TRUE(economy.Spend(150'000));
    EXPECT_EQ(economy.Cash(), 0);
}

}  // namespace
