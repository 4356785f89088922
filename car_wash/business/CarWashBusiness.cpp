#include "car_wash/business/CarWashBusiness.h"

#include "app/adverts/CarWashAds.h"
#include "app/adverts/OfferRest.h"
#include "app/analytics/GameAnalytics.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"

namespace {

constexpr int BuiltIcon = 1;
constexpr const char* Bonus = "bonus_cash";

float SecondsTo(double moment) {
    return std::max(0.0f, float(moment - Clock::Time()));
}

}  // namespace

CarWashSaveData& CarWashBusiness::Data() const {
    return *Get<CarWashSaveManager>()->Data;
}

int CarWashBusiness::Index(std::string_view id) {
    const auto found = std::ranges::find(assets, id, &CarWashAsset::id);
    return found == assets.end() ? -1 : int(found - assets.begin());
}
bool CarWashBusiness::Owned(const CarWashSaveData& data, std::string_view id) {
    const int i = Index(id);
    return i >= 0 && i < std::ssize(data.assets) && data.assets[size_t(i)] > 0;
}
bool CarWashBusiness::Owned(std::string_view id) const {
    return Owned(Data(), id);
}
bool CarWashBusiness::Built(int i) const {
    return Owned(assets[size_t(i)].id);
}
bool CarWashBusiness::BayOwned(int bay) const {
    const auto found = std::ranges::find(assets, bay, &CarWashAsset::bay);
    return bay == 0 || (found != assets.end() && Built(int(found - assets.begin())));
}
int CarWashBusiness::Bays(const CarWashSaveData& data) {
    return 1 + int(std::ranges::count_if(assets, [&data](const CarWashAsset& asset) {
        return asset.bay > 0 && Owned(data, asset.id);
    }));
}
int CarWashBusiness::AdsWatched(int i) const {
    return Data().adProgress[size_t(i)];
}

void CarWashBusiness::OnStart() {
    Data().assets.resize(assets.size());
    Data().adProgress.resize(assets.size());
    ApplyAll();
}

void CarWashBusiness::ApplyAll() {
    float satisfaction = 0;
    for (int i = 0; i < std::ssize(assets); ++i)
        satisfaction += Built(i) ? assets[size_t(i)].satisfaction : 0;
    Get<BusinessEconomyManager>()->satisfactionBonus += satisfaction - appliedAssetSat;
    appliedAssetSat = satisfaction;
    auto& game = *Get<CarWashGameManager>();
    game.extraCapacity = Owned("lounge") ? 3 : 0;
    game.ApplyUpgrades();
    OnChanged();
}

void CarWashBusiness::BuyCash(int i) {
    const CarWashAsset& asset = assets[size_t(i)];
    if (Built(i)) return;
    if (Get<CarWashLedger>()->Pay(asset.cost, CarWashLedger::Invest, "asset",
            TX::T("Not enough money - watch ads to build for free")))
        Build(i, false);
}

void CarWashBusiness::BuyAd(int i) {
    if (Built(i)) return;
    CarWashAds::Rewarded("asset", [self = Ref(this), i] {
        if (!self || self->Built(i)) return;
        const CarWashAsset& asset = assets[size_t(i)];
        const int watched = ++self->Data().adProgress[size_t(i)];
        if (watched >= asset.adsNeeded) return self->Build(i, true);
        ACWToast::Show(TX::F("{0}: ads {1}/{2}", TX::T(asset.title), watched, asset.adsNeeded));
        self->Get<CarWashSaveManager>()->Save();
    });
}

void CarWashBusiness::Build(int i, bool byAdverts) {
    const CarWashAsset& asset = assets[size_t(i)];
    const std::string title = TX::T(asset.title);
    Data().assets[size_t(i)] = 1;
    GameAnalytics::ItemUnlock(
        "asset", asset.id, byAdverts ? "ad" : "coin", byAdverts ? 0 : asset.cost);
    ApplyAll();
    // More machines want more hands, so each brings some with it.
    std::string news = TX::F("{0} built!", title);
    auto& upgrades = *Get<BusinessUpgradeManager>();
    const int hand = upgrades.Index("operator");
    if (asset.bay >= 0 && upgrades.GrantFree(hand)) {
        news += "   " + TX::F("{0} upgraded to level {1}",
                            TX::T(BusinessUpgradeManager::upgrades[size_t(hand)].title),
                            upgrades.Level(hand));
    }
    ACWToast::Show(news, ACWToast::Tone::Good);
    auto& save = *Get<CarWashSaveManager>();
    save.Activity(BuiltIcon, TX::F(byAdverts ? "{0} built (ads)" : "{0} built (cash)", title));
    save.Save();
    if (asset.bay >= 0) OnBayOpened(asset.bay);
}

void CarWashBusiness::Earn(int amount) const {
    Get<CarWashLedger>()->Earn(amount, CarWashLedger::Extra);
}

// Some guests leave more money in the place than their wash costs.
void CarWashBusiness::CarPaid(const Customer& customer, int price, int tip) {
    struct Sale {
        std::string_view id;
        float chance;
        int amount;
        std::string name;
    };
    const Sale sales[] = {
        {"cafe", 1, customer.vip ? 15'000 : 7'000, TX::T("Cafe")},
        {"barber", 0.35f, 18'000, TX::T("Barbershop")},
        {"workshop", 0.2f, 30'000, TX::T("Workshop")},
        {"vacuum", 1, 3'000, TX::T("Vacuum")},
        {"detailing", 0.25f, 45'000, TX::T("Detailing")},
    };
    int sum = 0;
    std::string news;
    for (const Sale& sale : sales) {
        if (!Owned(sale.id) || (sale.chance < 1 && Random::Float() >= sale.chance)) continue;
        sum += sale.amount;
        news += (news.empty() ? "" : "   ") + sale.name + " +" + Dotted(sale.amount);
    }
    if (sum > 0) {
        Earn(sum);
        ACWToast::Show(news);
    }
    constexpr float OfferSeconds = 7;
    doubleAmount = price + tip;
    doubleUntil = Clock::Time() + OfferSeconds;
    CarWashAds::OnCarWashed(CarWashAds::FindInterstitial());
}

void CarWashBusiness::OnFrame(float dt) {
    constexpr float RentEvery = 30;
    constexpr int PadelRent = 9'000, WorkshopRent = 5'000;
    if (rushUntil > 0 && Clock::Time() >= rushUntil) {
        rushUntil = 0;
        Get<CarWashGameManager>()->busyMultiplier = 1;
        ApplyAll();
    }
    sinceRent += dt;
    if (sinceRent < RentEvery) return;
    sinceRent -= RentEvery;
    if (Owned("padel")) Earn(PadelRent);
    if (Owned("workshop")) Earn(WorkshopRent);
}

int CarWashBusiness::BonusReward() const {
    return 20'000 * Get<BusinessUpgradeManager>()->BusinessLevel() + 10'000 * Bays();
}
float CarWashBusiness::BonusWait() const {
    return OfferRest::Left(Bonus);
}
float CarWashBusiness::RushLeft() const {
    return SecondsTo(rushUntil);
}
float CarWashBusiness::RushWait() const {
    return SecondsTo(rushReadyAt);
}
int CarWashBusiness::DoubleAmount() const {
    return DoubleLeft() > 0 ? doubleAmount : 0;
}
float CarWashBusiness::DoubleLeft() const {
    return SecondsTo(doubleUntil);
}

void CarWashBusiness::WatchBonus() {
    if (BonusWait() > 0) return;
    CarWashAds::Rewarded(Bonus, [self = Ref(this), amount = BonusReward()] {
        if (!self) return;
        self->Get<CarWashLedger>()->Earn(amount, CarWashLedger::Ads);
        OfferRest::Begin(Bonus, bonusCooldown);
        ACWToast::Show(TX::F("Bonus +Rp {0}", Dotted(amount)), ACWToast::Tone::Good);
        self->Get<CarWashSaveManager>()->Save();
    });
}

void CarWashBusiness::WatchRush() {
    if (RushWait() > 0) return;
    CarWashAds::Rewarded("rush_hour", [self = Ref(this)] {
        if (!self) return;
        self->rushUntil = Clock::Time() + rushSeconds;
        self->rushReadyAt = Clock::Time() + rushCooldown;
        self->Get<CarWashGameManager>()->busyMultiplier = 0.45f;
        self->Get<CarWashGameManager>()->ApplyUpgrades();
        ACWToast::Show(TX::T("Rush hour! 2x more customers for 2 minutes"));
    });
}

void CarWashBusiness::WatchDouble() {
    const int amount = DoubleAmount();
    if (amount == 0) return;
    doubleUntil = 0;
    CarWashAds::Rewarded("double_pay", [self = Ref(this), amount] {
        if (!self) return;
        self->Get<CarWashLedger>()->Earn(amount, CarWashLedger::Ads);
        ACWToast::Show(TX::F("Double pay: +Rp {0}", Dotted(amount)), ACWToast::Tone::Good);
        self->Get<CarWashSaveManager>()->Save();
    });
}
