#include "car_wash/business/CarWashGameManager.h"

#include "app/adverts/CarWashAds.h"
#include "app/adverts/OfferRest.h"
#include "app/analytics/GameAnalytics.h"
#include "app/graphics/CorvaGraphics.h"
#include "app/sound/CorvaAudio.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashCashOffer.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "engine/base/TX.h"
#include "engine/sound/Sounds.h"

namespace {

std::string OfferOf(int upgrade) {
    return std::string("upgrade_") + BusinessUpgradeManager::upgrades[size_t(upgrade)].id;
}

}  // namespace

void CarWashGameManager::OnStart() {
    // Chosen in another mode, it holds here as well.
    const int chosen = CorvaGraphics::Choice();
    SetQuality(chosen < 0 ? Get<CarWashSaveManager>()->Data->quality : chosen);
    SetSound(Get<CarWashSaveManager>()->Data->sound);
    ApplyUpgrades();
    bought = Get<BusinessUpgradeManager>()->OnUpgraded.Listen(
        [this](std::string_view id, int level) { Celebrate(id, level); });
}

void CarWashGameManager::Celebrate(std::string_view id, int level) {
    constexpr int UpgradeIcon = 1;
    const std::string title = TX::T(Get<BusinessUpgradeManager>()->Def(id).title);
    const std::string news = TX::F("{0} upgraded to level {1}", title, level);
    ApplyUpgrades();
    ACWToast::Show(news, ACWToast::Tone::Good);
    auto& save = *Get<CarWashSaveManager>();
    save.Activity(UpgradeIcon, news);
    save.Save();
}

void CarWashGameManager::Buy(int upgrade) {
    auto& upgrades = *Get<BusinessUpgradeManager>();
    if (upgrades.IsMax(upgrade)) return ACWToast::Show(TX::T("Already at max level"));
    if (!Get<CarWashLedger>()->Spend(upgrades.Cost(upgrade), CarWashLedger::Invest))
        return Get<CarWashCashOffer>()->Refuse();
    upgrades.GrantFree(upgrade);
}

float CarWashGameManager::UpgradeAdWait(int upgrade) const {
    return OfferRest::Left(OfferOf(upgrade));
}

void CarWashGameManager::WatchUpgradeAd(int upgrade) {
    constexpr float Cooldown = 90;
    if (Get<BusinessUpgradeManager>()->IsMax(upgrade))
        return ACWToast::Show(TX::T("Already at max level"));
    if (const float wait = UpgradeAdWait(upgrade); wait > 0)
        return ACWToast::Show(TX::F("Upgrade ad ready again in {0} seconds", int(std::ceil(wait))));
    CarWashAds::Rewarded("upgrade", [self = Ref(this), upgrade] {
        if (!self) return;
        OfferRest::Begin(OfferOf(upgrade), Cooldown);
        GameAnalytics::ItemUnlock(
            "upgrade", BusinessUpgradeManager::upgrades[size_t(upgrade)].id, "ad", 0);
        self->Get<BusinessUpgradeManager>()->GrantFree(upgrade);
    });
}

void CarWashGameManager::ApplyUpgrades() {
    const auto& business = *Get<CarWashBusiness>();
    const auto& upgrades = *Get<BusinessUpgradeManager>();
    const float reputation = upgrades.FacilityReputation();
    const int facility = upgrades.Level("facility");
    flow.spawnInterval = baseSpawnInterval / (1 + 1.5f * reputation) / float(business.Bays()) *
                         busyMultiplier * billPenaltyMultiplier * strategyMultiplier;
    flow.capacity = baseQueueCapacity + facility / 2;
    flow.lotCapacity = extraCapacity + facility / 2 + 4;
    flow.vipChance = 0.1f + 0.5f * reputation + strategyVipBonus;
    if (business.Owned("garden")) flow.vipChance += 0.08f;
    OnTuned(flow);
}

void CarWashGameManager::SetQuality(int level) {
    level = std::clamp(level, 0, int(CarWashQuality::Level::High));
    if (quality) quality->Apply(CarWashQuality::Level(level));
    Get<CarWashSaveManager>()->Data->quality = level;
}

// Of what the player has chosen for the whole game, or who is muted there would be blasted here.
void CarWashGameManager::SetSound(bool on) {
    Sounds::SetVolume(on ? CorvaAudio::Master() : 0);
    Get<CarWashSaveManager>()->Data->sound = on;
}
