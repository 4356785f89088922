#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/CarWashStrategy.h"
#include "car_wash/forecourt/Balance.h"
#include "car_wash/forecourt/ForecourtManager.h"
#include "car_wash/forecourt/TestForecourt.h"

namespace {

constexpr int Hour = 3600;

// What can be bought next, and for how much.
struct Wish {
    std::string name;
    int cost = 0;
    std::function<void()> buy;
};

// Plays as somebody does who looks at the screen: gives most customers what they want, rubs off a
// spot now and then, frees the machine and pays his bills. What is left he saves for the cheapest
// thing that he does not have yet; a machine may cost more, since it brings more customers.
class BusinessHour : public TestForecourt {
protected:
    BusinessHour() {
        Scene& scene = business->GetScene();
        auto& place = scene.Add("Place").Add<WashPlace>();
        place.business = business;
        place.assets = place.Owner();
        auto& manager = queue->Owner().Add<ForecourtManager>();
        manager.business = business;
        manager.queue = queue;
        manager.place = place;
        manager.lighting = scene.Add("Lighting").Add<CarWashLighting>();
        Balance(*business, *queue);
    }

    int64_t Cash() const { return business->Get<BusinessEconomyManager>()->Cash(); }

    Wish NextWish() const {
        auto& upgrades = *business->Get<BusinessUpgradeManager>();
        auto& owner = *business->Get<CarWashBusiness>();
        std::vector<Wish> wishes;
        for (int i = 0; i < upgrades.Count(); ++i) {
            if (upgrades.IsMax(i)) continue;
            wishes.push_back({BusinessUpgradeManager::upgrades[size_t(i)].title, upgrades.Cost(i),
                [this, i] { business->Get<CarWashGameManager>()->Buy(i); }});
        }
        for (int i = 0; i < std::ssize(CarWashBusiness::assets); ++i) {
            const CarWashAsset& asset = CarWashBusiness::assets[size_t(i)];
            if (owner.Built(i)) continue;
            wishes.push_back({asset.title, asset.cost, [&owner, i] { owner.BuyCash(i); }});
        }
        const auto price = [](const Wish& wish) {
            return wish.name.ends_with("Machine") ? wish.cost / 2 : wish.cost;
        };
        return wishes.empty() ? Wish() : *std::ranges::min_element(wishes, {}, price);
    }

    void PlayASecond() {
        for (int frame = 0; frame < 30; ++frame)
            World::Step(1 / 30.0f);
        for (const auto& bay : queue->sequences) {
            if (bay->Current) Serve(*bay, *bay->Current);
        }
        auto& bills = *business->Get<CarWashBills>();
        if (bills.BilledCount() > 0 && Cash() >= bills.TotalOwed()) bills.PayAll();
    }

    static void Serve(WashSequenceController& bay, Car& car) {
        constexpr float Understands = 0.85f, Notices = 0.4f, Wipes = 0.25f;
        if (bay.AwaitingChoice && car.chosen < 0)
            car.chosen = Random::Float() < Understands ? int(car.request) : Random::Int(0, 2);
        if (Random::Float() < Notices) bay.FixFault();
        if (bay.State < WashSequenceController::MachineState::Brushing) return;
        const auto spot = std::ranges::find_if_not(car.dirt->spots, &DirtGrid::Spot::Cleaned);
        if (spot != car.dirt->spots.end() && Random::Float() < Wipes)
            bay.PlayerSpotsCleaned += car.dirt->HitSpot(int(spot - car.dirt->spots.begin()));
    }
};

// What must be in the till, as the books have it.
int64_t Booked(const CarWashLedger& ledger) {
    constexpr int64_t Start = 150'000;
    const CarWashLedger::Day year = ledger.Sum({Date(2027, 1, 1), Date(2027, 12, 31)});
    return Start + year.Profit() - year.booked[CarWashLedger::Invest];
}

TEST_F(BusinessHour, AlwaysHasSomethingInReachAndTrueBooks) {
    constexpr int LongestWait = 600;
    const auto& ledger = *business->Get<CarWashLedger>();
    std::string bought;
    for (int second = 1, last = 0; second <= Hour; ++second) {
        PlayASecond();
        ASSERT_EQ(Cash(), Booked(ledger)) << "after " << second << " seconds";
        const Wish next = NextWish();
        if (Cash() - business->Get<CarWashBills>()->TotalOwed() >= next.cost) {
            next.buy();
            bought += std::to_string(second) + " s: " + next.name + "\n";
            last = second;
        }
        ASSERT_LT(second - last, LongestWait) << next.name << " is too far away. So far:\n"
                                              << bought;
    }
    EXPECT_GE(business->Get<CarWashBusiness>()->Bays(), 2) << bought;
}

// Bills fall due, machines jam, and who does not get his wish pays less and stays away.
TEST_F(BusinessHour, PaysTwiceWhoLooksAfterIt) {
    constexpr int Seconds = Hour / 2;
    const auto& economy = *business->Get<BusinessEconomyManager>();
    business->Get<BusinessUpgradeManager>()->SetLevels({2, 2, 2, 2, 1});
    business->Get<CarWashSaveManager>()->Data->assets = {1};  // the second machine
    for (int second = 0; second < Seconds; ++second)
        PlayASecond();
    const int64_t cared = economy.TotalRevenue();

    const auto leaveAlone = [](int seconds) {
        for (int frame = 0; frame < 30 * seconds; ++frame)
            World::Step(1 / 30.0f);
    };
    leaveAlone(Seconds / 3);  // for so long he lives on his good name
    const int64_t before = economy.TotalRevenue();
    leaveAlone(Seconds);
    EXPECT_GT(cared, 2 * (economy.TotalRevenue() - before));
}

// Three machines ask for no more taps than one does: each brings an operator who has learnt more,
// and cleaner cars.
TEST_F(BusinessHour, BringsAHandWithEachMachine) {
    auto& owner = *business->Get<CarWashBusiness>();
    business->Get<BusinessEconomyManager>()->AddBonus(10'000'000);
    World::Step();
    EXPECT_EQ(queue->spotsPerCar, 3);
    for (const int machine : {1, 2}) {
        owner.BuyCash(CarWashBusiness::Index(machine == 1 ? "bay2" : "bay3"));
        EXPECT_EQ(business->Get<BusinessUpgradeManager>()->Level("operator"), machine);
        EXPECT_EQ(queue->spotsPerCar, 3 - machine);
    }
}

// With everything built and trained, customers still come for the owner. What is left to buy is
// never further away than twenty minutes of good play, and who only pays his bills has it to look
// forward to for another evening.
TEST_F(BusinessHour, PaysTwiceWhoLooksAfterALargeOne) {
    constexpr int Seconds = 1200;
    const int last = CarWashBusiness::Index("padel"), before = CarWashBusiness::Index("workshop");
    const auto price = [](int i) { return CarWashBusiness::assets[size_t(i)].cost; };
    business->Get<BusinessUpgradeManager>()->SetLevels({5, 5, 5, 5, 3});
    auto& assets = business->Get<CarWashSaveManager>()->Data->assets;
    assets.assign(CarWashBusiness::assets.size(), 1);
    assets[size_t(last)] = 0;

    auto& marketing = *business->Get<CarWashStrategy>();
    business->Get<BusinessEconomyManager>()->AddBonus(CarWashStrategy::membershipSetupCost);
    marketing.ToggleMembership();
    int64_t start = Cash();
    for (int second = 0; second < Seconds; ++second) {
        PlayASecond();
        constexpr int Banner = 1;
        if (marketing.Running() < 0 && Cash() > CarWashStrategy::promos[Banner].cost)
            marketing.BuyPromo(Banner);
    }
    const int64_t cared = Cash() - start;
    EXPECT_GT(cared, price(last));

    marketing.ToggleMembership();
    start = Cash();
    for (int second = 0; second < Seconds; ++second) {
        for (int frame = 0; frame < 30; ++frame)
            World::Step(1 / 30.0f);
        business->Get<CarWashBills>()->PayAll();
    }
    const int64_t lookedOn = Cash() - start;
    EXPECT_GT(cared, 2 * lookedOn);
    EXPECT_GT(price(before) + price(last), Hour / Seconds * lookedOn);
}

// Whenever the game is killed, what lies on the disk is whole, and a few seconds old.
TEST_F(BusinessHour, LosesSecondsWhenItIsKilled) {
    constexpr int Seconds = 900, MostLost = 21;
    std::deque<int64_t> cash;
    for (int second = 1; second <= Seconds; ++second) {
        PlayASecond();
        cash.push_back(Cash());
        if (cash.size() > MostLost) cash.pop_front();
        CarWashSaveData saved;
        if (!FromJson(Preferences::GetText(CarWashSaveManager::Key), saved)) continue;
        ASSERT_TRUE(std::ranges::count(cash, saved.cash)) << "after " << second << " seconds";
        ASSERT_EQ(saved.revenue - saved.cash + 150'000, saved.billsPaidTotal);
    }
}

TEST_F(BusinessHour, OpensAgainTheNextDayAsItWasLeft) {
    for (int second = 0; second < Hour / 4; ++second)
        PlayASecond();
    const int64_t cash = Cash();
    World::Quit();
    World::Clear();
    Clock::Hold(Date(2027, 1, 2, 9));

    Object* office = nullptr;
    World::AddScene(
        "Menu", "Menu", [&](Scene& scene) { office = &AddBusiness(scene, Premises::Office); });
    World::Step();
    EXPECT_EQ(office->Get<BusinessEconomyManager>()->Cash(), cash);
    EXPECT_EQ(Booked(*office->Get<CarWashLedger>()), cash);
    EXPECT_EQ(office->Get<CarWashLedger>()->TodaySummary().cars, 0);
}

}  // namespace
