/*
 * Prices a finished wash and books the coins, in the app's wallet if there is one and otherwise in
 * a balance kept in the preferences.
 */
#include "car_wash/by_hand/CarWashRewardManager.h"

#include "app/wallet/CurrencyManager.h"
#include "car_wash/business/Money.h"
#include "engine/base/Preferences.h"

namespace {

constexpr char MoneyKey[] = "CW_LocalMoney";

}  // namespace

void CarWashRewardManager::OnCreate() {
    LocalBalance = Preferences::GetInt(MoneyKey);
}

CarWashRewardManager::Receipt CarWashRewardManager::Calculate(
    float startDirt, float cleanliness, float polish, float seconds) const {
    constexpr float NoBonus = 0.85f, MostBonus = 0.35f, TipFrom = 0.95f;
    Receipt receipt{.cleanliness = cleanliness, .shine = polish};
    receipt.fare = ToPriceStep((startDirt * 0.5f + 0.8f) * float(baseFare));
    // Up to 35% of the fare, for polish and for cleanliness above 0.85 together; without either
    // there is none. Full polish at 0.925 is half way from 0.85 to 1, so a fare of 45500 gives
    // 7962.5, rounded to 8000.
    receipt.qualityBonus = ToPriceStep(Clamp01(polish) *
                                       Clamp01((cleanliness - NoBonus) / (1 - NoBonus)) *
                                       float(receipt.fare) * MostBonus);
    if (seconds <= targetMinutes * 60 && cleanliness > TipFrom) receipt.tip = tipPerfect;
    receipt.total = receipt.fare + receipt.qualityBonus + receipt.tip;
    return receipt;
}

void CarWashRewardManager::Pay(const Receipt& receipt) {
    if (CurrencyManager::Instance) return CurrencyManager::Instance->AddMoney(receipt.total);
    LocalBalance += receipt.total;
    Preferences::SetInt(MoneyKey, LocalBalance);
    Preferences::Save();
}

int CarWashRewardManager::Balance() const {
    return CurrencyManager::Instance ? CurrencyManager::Instance->GetMoney() : LocalBalance;
}
