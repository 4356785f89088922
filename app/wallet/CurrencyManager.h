#pragma once

#include "app/panels/PanelMotion.h"
#include "engine/canvas/Text.h"

// The player's coins. There is one wallet in a run, and the screens show what is in it through the
// text that they register. Another mode that runs beside this one earns and spends the same coins.
class CurrencyManager : public Component {
public:
    static inline Ref<CurrencyManager> Instance;

    static constexpr const char* COIN_KEY = "Local_Coin";
    static constexpr const char* HASH_KEY = "Local_Coin_Hash";

    bool setupAds = false;
    Ref<Text> coinText;
    Ref<Object> adsOfferModal;  // an advert for coins, when a purchase falls short
    Ref<Box> adsOfferContent;
    Ref<Text> rewardAdText;
    float animDuration = 0.3f;
    int startMoney = 100'000, publishStartMoney = 100'000;
    int rewardAdMoney = 50'000;
    int coin = 0;

    // While these are set, screens show and spend another balance, such as a company's cash. What
    // the player earns are coins all the same.
    static inline std::function<int64_t()> ExternalBalance;
    static inline std::function<bool(int amount)> ExternalSpend;
    static inline std::function<void()> ExternalNotEnough;  // in place of the advert for coins
    static inline std::function<std::string(int64_t)> ExternalFormat;

    int GetDisplayBalance() const;  // compare prices with this one
    int GetMoney() const { return coin; }
    void AddMoney(int amount);
    bool SpendMoney(int amount);  // offers coins if there are too few

    void ShowAdsOffer(bool notEnoughForIt = false);  // for what he wanted to buy
    void CloseAdsOffer();
    float AdsOfferWait() const;  // seconds until it pays again
    void WatchAdButton();

    void RegisterUI(Text& text);
    void RefreshUI();

    void SaveMoney();
    void LoadMoney();
    void ResetAllData();

    void OnCreate() override;

private:
    void TakeStored();

    PanelMotion offerMotion;
    Subscription others;
};
