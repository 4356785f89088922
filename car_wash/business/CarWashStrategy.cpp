#include "car_wash/business/CarWashStrategy.h"

#include "app/adverts/CarWashAds.h"
#include "app/analytics/GameAnalytics.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"

namespace {

constexpr int SocialMedia = 2;
enum Icon { Member = 3, Megaphone = 4 };

int Today() {
    return Clock::Local().DayNumber() - Date(2026, 1, 1).DayNumber();
}

}  // namespace

CarWashSaveData& CarWashStrategy::Data() const {
    return *Get<CarWashSaveManager>()->Data;
}

int CarWashStrategy::Running() const {
    const int promo = Data().promoType;
    return promo < std::ssize(promos) ? std::max(promo, -1) : -1;
}
float CarWashStrategy::PromoLeft() const {
    return Data().promoLeft;
}
int CarWashStrategy::Discount() const {
    return std::clamp(Data().discount, 0, int(Discounts.size()) - 1);
}
bool CarWashStrategy::MembershipRuns() const {
    return Data().membership;
}
bool CarWashStrategy::MembershipSetUp() const {
    return Data().membershipSetUp || MembershipRuns() || Members() > 0;
}
int CarWashStrategy::Members() const {
    return Data().members;
}
float CarWashStrategy::MemberShare() const {
    return std::min(0.45f, 0.004f * float(Members()));
}
bool CarWashStrategy::FreePromoReady() const {
    return Data().freePromoReadyDay <= float(Today());
}

void CarWashStrategy::Apply() {
    const float percent = float(Discounts[size_t(Discount())]);
    float boost = percent * 0.02f, vip = 0;
    if (const int promo = Running(); promo >= 0) {
        boost += promos[size_t(promo)].boost;
        vip = promos[size_t(promo)].vip;
    }
    if (MembershipRuns()) boost += MemberShare() * 0.6f;

    auto& economy = *Get<BusinessEconomyManager>();
    economy.memberPriceFactor = 0.85f;
    economy.priceMultiplier = 1 - percent / 100;
    economy.satisfactionBonus += percent * 0.003f - appliedSat;
    appliedSat = percent * 0.003f;

    auto& game = *Get<CarWashGameManager>();
    game.strategyMultiplier = 1 / (1 + boost);
    game.strategyVipBonus = vip;
    game.ApplyUpgrades();
}

void CarWashStrategy::OnFrame(float dt) {
    if (Running() < 0) return;
    Data().promoLeft -= dt;
    if (Data().promoLeft > 0) return;
    Data().promoType = -1;
    Data().promoLeft = 0;
    ACWToast::Show(TX::T("Promotion has ended"));
    Apply();
    Get<CarWashSaveManager>()->Save();
}

void CarWashStrategy::BuyPromo(int i) {
    if (Running() >= 0) return ACWToast::Show(TX::T("A promotion is already running"));
    if (Get<CarWashLedger>()->Pay(promos[size_t(i)].cost, CarWashLedger::Marketing, "promo"))
        Begin(i, false);
}

void CarWashStrategy::WatchFreePromo() {
    if (Running() >= 0) return ACWToast::Show(TX::T("A promotion is already running"));
    if (!FreePromoReady())
        return ACWToast::Show(TX::T("Free promotion is available again tomorrow"));
    CarWashAds::Rewarded("promo", [self = Ref(this)] {
        if (!self) return;
        self->Data().freePromoReadyDay = float(Today() + 1);
        self->Begin(SocialMedia, true);
    });
}

void CarWashStrategy::Begin(int i, bool byAdvert) {
    const Promo& promo = promos[size_t(i)];
    Data().promoType = i;
    Data().promoLeft = promo.days * dayLength;
    GameAnalytics::ItemUnlock(
        "promo", promo.title, byAdvert ? "ad" : "coin", byAdvert ? 0 : promo.cost);
    const std::string title = TX::T(promo.title);
    ACWToast::Show(TX::F("{0} started! More customers are coming", title), ACWToast::Tone::Good);
    Get<CarWashSaveManager>()->Activity(Megaphone, TX::F("Promotion: {0}", title));
    Apply();
    Get<CarWashSaveManager>()->Save();
}

void CarWashStrategy::SetDiscount(int k) {
    Data().discount = std::clamp(k, 0, int(Discounts.size()) - 1);
    const int percent = Discounts[size_t(Discount())];
    ACWToast::Show(
        percent ? TX::F("Discount program {0}% active", percent) : TX::T("Discount program off"));
    Apply();
    Get<CarWashSaveManager>()->Save();
}

void CarWashStrategy::ToggleMembership() {
    if (MembershipRuns()) {
        Data().membership = false;
        ACWToast::Show(TX::T("Membership program paused"));
    } else {
        const bool paid = MembershipSetUp() || Get<CarWashLedger>()->Pay(membershipSetupCost,
                                                   CarWashLedger::Marketing, "membership");
        if (!paid) return;
        Data().membership = true;
        const std::string news = TX::T("Membership program started");
        ACWToast::Show(news);
        Get<CarWashSaveManager>()->Activity(Member, news);
    }
    Data().membershipSetUp = true;
    Apply();
    Get<CarWashSaveManager>()->Save();
}

void CarWashStrategy::OnSpawned(Customer& customer) {
    constexpr float BuyChance = 0.22f;
    customer.member = MembershipRuns() && Random::Float() < MemberShare();
    if (customer.member || !MembershipRuns() || Random::Float() >= BuyChance) return;
    customer.member = true;
    ++Data().members;
    Get<CarWashLedger>()->Earn(cardPrice, CarWashLedger::Extra);
    ACWToast::Show(TX::F("New member! Card sold +Rp {0}", Dotted(cardPrice)));
    Get<CarWashSaveManager>()->Activity(
        Member, TX::F("New member joined ({0} members)", Members()));
}

std::string CarWashStrategy::Summary() const {
    std::string parts;
    const auto add = [&parts](
                         const std::string& part) { parts += (parts.empty() ? "" : "   ") + part; };
    if (const int promo = Running(); promo >= 0)
        add(TX::T(promos[size_t(promo)].title) + " " + CarWashBills::Clock(PromoLeft()));
    if (Discount() > 0) add(TX::F("Discount {0}%", Discounts[size_t(Discount())]));
    if (MembershipRuns()) add(TX::F("{0} members", Members()));
    return parts.empty() ? TX::T("No active program") : parts;
}
