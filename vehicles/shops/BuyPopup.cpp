#include "vehicles/shops/BuyPopup.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"

namespace {

bool TakeCoins(const Purchase& purchase) {
    CurrencyManager* wallet = CurrencyManager::Instance.Get();
    if (!wallet) return false;
    if (wallet->GetDisplayBalance() < purchase.price) {
        GameAnalytics::NotEnoughCoin(purchase.placement, purchase.price);
        wallet->ShowAdsOffer(true);
        Log::Info("Uang tidak cukup!");
        return false;
    }
    return purchase.price <= 0 || wallet->SpendMoney(int(purchase.price));
}

void ShowSceneAdvert(const Purchase& purchase, std::function<void()> earned) {
    if (!RewardedAdManager::Instance) return;
    GameAnalytics::SetAdPlacement(purchase.placement);
    RewardedAdManager::Instance->ShowAd(std::move(earned));
}

}  // namespace

void Purchase::Report(const char* category, const std::string& item, Paid how, int64_t price) {
    GameAnalytics::ItemUnlock(category, item, how == Paid::Money ? "coin" : "ad", price);
}

Till Till::Coins() {
    return {TakeCoins, ShowSceneAdvert, [](int64_t price) { return NumberText(price, "N0"); },
        [] {
            return CurrencyManager::Instance ? CurrencyManager::Instance->GetDisplayBalance() : 0;
        }};
}

void BuyPopup::OnStart() {
    if (priceText) affordable = priceText->Color();
    if (!wanted && modal) modal->SetActive(false);
    const auto press = [](const Ref<Button>& button, std::function<void()> action) {
        if (!button) return;
        button->once = true;
        button->OnClick([action = std::move(action)] {
            SoundManager::playClick();
            action();
        });
    };
    press(buy, [this] { Buy(); });
    press(watchAd, [this] { WatchAd(); });
    press(cancel, [this] {
        Offer({});
        OnCancelled();
    });
}

// Who can't pay sees it before he presses.
void BuyPopup::OnFrame(float) {
    constexpr Colour TooDear{1, 0.36f, 0.36f};
    if (Open() && priceText)
        priceText->SetColor(wanted->price > till.owned() ? TooDear : affordable);
}

void BuyPopup::Offer(std::optional<Purchase> now) {
    const bool wasOpen = Open();
    wanted = std::move(now);
    Group* group = modal ? modal->Get<Group>() : nullptr;
    if (group) group->takesTouches = Open();  // not while it fades
    if (!Open()) {
        if (wasOpen) motion.Close(*this, modal, content, Seconds);
        return;
    }
    if (nameText) nameText->Set(wanted->name);
    if (priceText) priceText->Set(wanted->price > 0 ? till.written(wanted->price) : "");
    if (buy) buy->Owner().SetActive(wanted->price > 0);
    if (watchAd) watchAd->Owner().SetActive(!wanted->forMoneyOnly);
    if (!wasOpen) motion.Open(*this, modal, content, Seconds);
}

// A company's cash lies in a file of its own. That one is written last: who is thrown out of the
// game between the two has his goods.
bool BuyPopup::Sell(const Purchase& purchase) const {
    const std::shared_ptr<void> cash = till.holdCash ? till.holdCash() : nullptr;
    const Preferences::Together priceAndGoods;
    return till.take(purchase) && purchase.install(Purchase::Paid::Money);
}

void BuyPopup::Buy() {
    if (!wanted) return;
    const Purchase purchase = *wanted;
    if (purchase.prepare && !purchase.prepare()) return;
    if (!Sell(purchase)) return;
    Offer({});
    OnBought();
}

void BuyPopup::WatchAd() {
    if (wanted) WatchAd(*wanted);
}

void BuyPopup::WatchAd(Purchase purchase) {
    if (purchase.prepare && !purchase.prepare()) return;
    const auto install = purchase.install;
    till.showAdvert(purchase, [self = Ref(this), install] {
        if (!install(Purchase::Paid::Advert) || !self) return;
        self->Offer({});
        self->OnBought();
    });
}
