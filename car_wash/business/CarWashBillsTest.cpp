#include "car_wash/business/CarWashBills.h"

#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBrand.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashCashOffer.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/CarWashStrategy.h"
#include "car_wash/business/Premises.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

class Bills : public TestScene {
protected:
    Bills() {
        World::AddScene("AutoWash", "AutoWash",
            [this](Scene& scene) { business = &AddBusiness(scene, Premises::Bays); });
        World::Step(0);
        bills = business->Get<CarWashBills>();
    }

    void PassSeconds(float seconds) {
        for (; seconds > 0; seconds -= 0.5f)
            World::Step(0.5f);
    }

    Object* business = nullptr;
    CarWashBills* bills = nullptr;
};

enum : int { Electricity, Water, Salaries };

TEST_F(Bills, GrowFromTheDayOnWhichTheyFallDue) {
    struct Case {
        const char* what;
        float atSecond;
        int owed;
    };
    const Case cases[] = {
        {"not billed yet", 149, 0},
        {"a day ahead", 151, 15'000},
        {"both late fees at once", 451, 18'500},
        {"and again with each day", 751, 20'500},
    };
    float now = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        PassSeconds(c.atSecond - now);
        now = c.atSecond;
        EXPECT_EQ(bills->Owed(Electricity), c.owed);
    }
}

TEST_F(Bills, AreSaidToBeOverdueBeforeTheyAreStillUnpaid) {
    PassSeconds(449);
    std::vector<std::string> told;
    ACWToast::Receiver = [&](const std::string& message, ACWToast::Tone) {
        if (message.starts_with("Electricity")) told.push_back(message);
    };
    PassSeconds(302);
    ACWToast::Receiver = {};
    EXPECT_THAT(told, testing::ElementsAre("Electricity OVERDUE! 15% late fee",
                          "Electricity still unpaid, late fee increased"));
}

TEST_F(Bills, ComeOnlyOnceTheCarWashHasOpened) {
    World::AddScene("Office", "Office",
        [this](Scene& scene) { business = &AddBusiness(scene, Premises::Office); });
    World::Step(0);
    const auto& inOffice = *business->Get<CarWashBills>();
    PassSeconds(600);
    EXPECT_EQ(inOffice.BilledCount(), 0);
    business->Get<BusinessEconomyManager>()->Init(100'000, 20'000, 1, 0.8f);
    PassSeconds(600);
    EXPECT_GT(inOffice.BilledCount(), 0);
}

TEST_F(Bills, AreCountedAsTheyAre) {
    CarWashSaveData& data = *business->Get<CarWashSaveManager>()->Data;
    data.billDue = {-10, -10, 100, 100, 200, 200, 200};
    struct Case {
        const char* what;
        std::vector<int> owed;
        const char* said;
    };
    const Case cases[] = {
        {"two of four are late", {1'000, 2'000, 4'000, 8'000, 0, 0, 0}, "2 bills OVERDUE - Rp 3.000"},
        {"two in time", {0, 0, 4'000, 8'000, 0, 0, 0}, "2 bills due - Rp 12.000"},
        {"none", {0, 0, 0, 0, 0, 0, 0}, "All bills paid"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        data.billOwed = c.owed;
        EXPECT_EQ(bills->SummaryText(), c.said);
    }
}

TEST_F(Bills, NeverGrowBeyondWhatANumberHolds) {
    CarWashSaveData& data = *business->Get<CarWashSaveManager>()->Data;
    data.billOwed[Water] = 2'100'000'000;
    data.billDue[Water] = -299.9f;
    PassSeconds(1);
    EXPECT_EQ(bills->Owed(Water), 2'147'483'500);
}

TEST_F(Bills, AskMoreOfALargerBusiness) {
    CarWashSaveData& data = *business->Get<CarWashSaveManager>()->Data;
    for (const char* id : {"bay2", "cafe", "lounge"})
        data.assets[size_t(CarWashBusiness::Index(id))] = 1;
    business->Get<BusinessUpgradeManager>()->SetLevels({0, 0, 0, 2});
    EXPECT_EQ(bills->Amount(Salaries), 74'000);

    const int offered = business->Get<CarWashCashOffer>()->Reward();
    business->Get<CarWashSaveManager>()->Save();
    World::AddScene("Office", "Office",
        [this](Scene& scene) { business = &AddBusiness(scene, Premises::Office); });
    World::Step(0);
    EXPECT_EQ(business->Get<CarWashBills>()->Amount(Salaries), 74'000) << "in the office";
    EXPECT_EQ(business->Get<CarWashCashOffer>()->Reward(), offered) << "in the office";
}

TEST_F(Bills, ForTheMembershipComeOnce) {
    auto& economy = *business->Get<BusinessEconomyManager>();
    auto& strategy = *business->Get<CarWashStrategy>();
    economy.Init(400'000, 0, 0, 0.8f);
    for (const bool runs : {true, false, true}) {
        strategy.ToggleMembership();
        EXPECT_EQ(strategy.MembershipRuns(), runs);
        EXPECT_EQ(economy.Cash(), 250'000);
    }
}

TEST(CarWashBrand, PutsOnTheSignWhatASignCanShow) {
    struct Case {
        const char *typed, *sign;
    };
    const Case cases[] = {{"  kilau   wash!! ", "KILAU WASH"}, {"d'amici & co.", "D'AMICI & CO."},
        {"müller 24", "MÜLLER 24"}, {"!?#", ""}};
    for (const Case& c : cases)
        EXPECT_EQ(CarWashBrand::Clean(c.typed), c.sign);
}

TEST_F(Bills, BeginWeeksOnMonday) {
    Clock::Hold(Date(2027, 1, 3, 12));  // a Sunday
    const CarWashLedger::Span week = CarWashLedger::Range(CarWashLedger::AWeek, 0);
    EXPECT_EQ(week.from, Date(2026, 12, 28));
    EXPECT_EQ(week.to, Date(2027, 1, 3));
}

}  // namespace
