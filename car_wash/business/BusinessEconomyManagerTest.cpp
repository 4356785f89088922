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

TEST(BusinessEconomy, NeverSpendsWhatIsNotThere) {
    BusinessEconomyManager economy;
    economy.ResetNew();
    EXPECT_FALSE(economy.Spend(0));
    EXPECT_FALSE(economy.Spend(150'001));
    EXPECT_TRUE(economy.Spend(150'000));
    EXPECT_EQ(economy.Cash(), 0);
}

}  // namespace
