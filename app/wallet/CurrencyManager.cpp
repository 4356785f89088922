/*
 * Keeps the player's coins, in memory and as a sealed number in the preferences, and shows them.
 * Adding and spending take the stored sum first, since others may have changed it, then save and
 * refresh the text. Where External functions are set, the balance, spending, format or reply to a
 * lack of money come from them instead. The reward for an advert comes in through AddMoney.
 */
#include "app/wallet/CurrencyManager.h"

#include "app/adverts/OfferRest.h"
#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/SealedNumber.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"

#include <limits>

namespace {

constexpr const char* CoinOffer = "ads_offer_coin";
// An int64_t, so that sums can be compared with it before they are narrowed to int.
constexpr int64_t MostCoins = std::numeric_limits<int>::max();
constexpr SealedNumber Stored{CurrencyManager::COIN_KEY, CurrencyManager::HASH_KEY, "WalletSalt"};

}  // namespace

void CurrencyManager::OnCreate() {
    // The first one wins; a second takes its whole object with it.
    if (Instance) return Owner().Destroy();

    Instance = *this;
    Owner().Keep();
    setupAds = false;
    startMoney = publishStartMoney;
    Preferences::SharedSum = {[] { return Stored.Read(); },
        [](int64_t sum) { Stored.Write(int(std::clamp<int64_t>(sum, 0, MostCoins))); }};
    LoadMoney();
    if (adsOfferModal) adsOfferModal->SetActive(false);
    RefreshUI();
    others = Preferences::OnOthersChanged.Listen([this] {
        TakeStored();
        RefreshUI();
    });
    GameAnalytics::DisplayBalance = [] { return Instance ? Instance->GetDisplayBalance() : 0; };
}

// An edited balance is none, so what this one knows counts.
void CurrencyManager::TakeStored() {
    coin = Stored.Read().value_or(coin);
}

void CurrencyManager::LoadMoney() {
    const Preferences::Together together;
    if (const auto stored = Stored.Read()) {
        coin = *stored;
        return;
    }
    // No key at all is a first start and passes silently; a key whose sum does not read is
    // reported. Both get the start money.
    if (Preferences::Has(COIN_KEY)) Log::Warning("Currency data modified! Resetting balance.");
    coin = startMoney;
    SaveMoney();
}

void CurrencyManager::SaveMoney() {
    Stored.Write(coin);
    Preferences::Save();
    RefreshUI();
}

void CurrencyManager::ResetAllData() {
    Stored.Delete();
    Preferences::Save();
    coin = startMoney;
    SaveMoney();
    Log::Info("Local currency reset complete.");
}

int CurrencyManager::GetDisplayBalance() const {
    const auto balance = ExternalBalance;
    // Callers get an int, so an outside 3,000,000,000 comes back as 2,147,483,647; RefreshUI hands
    // it on in full.
    return balance ? int(std::clamp<int64_t>(balance(), 0, MostCoins)) : coin;
}

void CurrencyManager::AddMoney(int amount) {
    if (amount <= 0) return;
    const Preferences::Together together;
    TakeStored();
    // Added in 64 bits and then capped: 2,147,483,000 + 1,000 gives 2,147,483,647 instead of an
    // overflow.
    coin = int(std::min(int64_t(coin) + amount, MostCoins));
    SaveMoney();
}

bool CurrencyManager::SpendMoney(int amount) {
    if (amount <= 0) return false;
    // With an outside purse, `coin` and the stored sum are not touched here.
    if (const auto spend = ExternalSpend) {
        const bool spent = spend(amount);
        if (!spent) ShowAdsOffer(true);
        RefreshUI();
        return spent;
    }
    const Preferences::Together together;
    TakeStored();
    // An exact match is enough: 500 of 500 leaves 0.
    if (coin < amount) {
        RefreshUI();
        ShowAdsOffer(true);
        return false;
    }
    coin -= amount;
    SaveMoney();
    return true;
}

void CurrencyManager::RegisterUI(Text& text) {
    coinText = text;
    RefreshUI();
}

void CurrencyManager::RefreshUI() {
    if (!coinText) return;
    const auto balance = ExternalBalance;
    const auto format = ExternalFormat;
    const int64_t shown = balance ? balance() : coin;
    coinText->Set(balance && format ? format(shown) : NumberText(shown, "N0"));
}

void CurrencyManager::ShowAdsOffer(bool notEnoughForIt) {
    // Takes the place of the whole offer, its sound included, whether or not money was lacking.
    if (const auto notEnough = ExternalNotEnough) return notEnough();

    if (rewardAdText) {
        const std::string coins = NumberText(rewardAdMoney, "N0");
        const std::string offer = TX::F("Watch an ad to get\n{0} for free!", coins);
        rewardAdText->Set(notEnoughForIt ? TX::T("Not enough money") + ".\n" + offer : offer);
    }
    offerMotion.Open(*this, adsOfferModal, adsOfferContent, animDuration);
    notEnoughForIt ? SoundManager::playLowMoney() : SoundManager::playClick();
}

void CurrencyManager::CloseAdsOffer() {
    offerMotion.Close(*this, adsOfferModal, adsOfferContent, animDuration);
    SoundManager::playClick();
}

float CurrencyManager::AdsOfferWait() const {
    return OfferRest::Left(CoinOffer);
}

void CurrencyManager::WatchAdButton() {
    if (AdsOfferWait() > 0) return;
    CloseAdsOffer();
    if (!RewardedAdManager::Instance) return;
    GameAnalytics::SetAdPlacement(CoinOffer);
    // The advert may end after this manager is gone, so the callback goes through Instance instead
    // of `this`. The rest begins first and counts even if nobody is left to be paid.
    RewardedAdManager::Instance->ShowAd([] {
        OfferRest::Begin(CoinOffer, OfferRest::MoneySeconds);
        if (!Instance) return;
        GameAnalytics::EarnCoin("ads_offer", Instance->rewardAdMoney);
        Instance->AddMoney(Instance->rewardAdMoney);
        SoundManager::playEarnMoney();
    });
}
