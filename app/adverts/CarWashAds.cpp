/*
 * Decides when the game's modes may show adverts, and names the placement for analytics where it
 * starts one by itself. Both ways to an interstitial pass through MayShow and Show and share one
 * time of the last advert, so one shown by either holds back the other.
 */
#include "app/adverts/CarWashAds.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/objects/World.h"

namespace {

constexpr int interstitialEveryCars = 6;

struct State {
    // Far enough back that the first advert passes the gap even at time 0: 0 + 999 is more than
    // 180.
    double lastInterstitial = -999;  // real time
    int carsSince = 0;
};
State state;
const Subscription clears = World::OnClear().Listen([] { state = {}; });

bool MayShow(const Interstitial* interstitial, float minGap) {
    const RewardedAdManager* rewarded = RewardedAdManager::Instance.Get();
    return Clock::RealTime() - state.lastInterstitial >= minGap &&
           !(rewarded && rewarded->IsShowing()) && interstitial && interstitial->IsReady();
}

void Show(Interstitial& interstitial) {
    state.lastInterstitial = Clock::RealTime();
    interstitial.ShowAd();
}

}  // namespace

void CarWashAds::Rewarded(std::string_view placement, std::function<void()> onReward) {
    GameAnalytics::SetAdPlacement(placement);
    if (RewardedAdManager* manager = RewardedAdManager::Instance.Get())
        manager->ShowAd(std::move(onReward));
    else
        Log::Warning("[CarWash] RewardedAdManager tidak ada di scene");
}

bool CarWashAds::TryInterstitial(float minGap) {
    Interstitial* interstitial = FindInterstitial();
    if (!MayShow(interstitial, minGap)) return false;
    // Set only after the check, so a refused attempt leaves the current placement alone.
    GameAnalytics::SetAdPlacement("corva_break");
    Show(*interstitial);
    return true;
}

void CarWashAds::OnCarWashed(Interstitial* interstitial) {
    ++state.carsSince;
    // The count is not reset on a refusal. If the sixth car comes too early, the seventh may bring
    // the advert.
    if (state.carsSince < interstitialEveryCars || !MayShow(interstitial, interstitialMinGap))
        return;  // the next car tries again
    state.carsSince = 0;
    Show(*interstitial);
}

Interstitial* CarWashAds::FindInterstitial() {
    if (Interstitial* loading = Interstitial::OfLoading.Get()) return loading;
    return FindOne<Interstitial>(Find::All);
}
