/*
 * Keeps a rewarded advert loaded, shows it on request and pays its action when the reward is told.
 * A load starts on creation, after an advert ends, on a request that finds none, on regained
 * focus, and by timer after a failure or a return of the network. Reward and close may come in
 * either order, so a close only notes its time, and OnFrame reports a skip once the wait for the
 * reward is over.
 */
#include "app/adverts/RewardedAdManager.h"

#include "app/adverts/AdAudio.h"
#include "app/analytics/GameAnalytics.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"

namespace {

// Multiplied before it is divided: 3 / 2 alone would be 1 in integers, and the wait one second
// instead of one and a half.
constexpr int64_t RewardTicks = Date::TicksPerSecond * 3 / 2;  // a reward may come so late
constexpr float RetrySeconds = 15;
constexpr float SettleSeconds = 5;  // a network that has just come back is not steady yet

bool Reachable() {
    return Device::Now().network != Device::Network::None;
}

}  // namespace

void RewardedAdManager::OnCreate() {
    // Takes the whole object along, not just this component. No load has begun at that point.
    if (Instance) return Owner().Destroy();
    Instance = this;
    lastReachability = Device::Now().network;
    LoadRewardedAd();
}

void RewardedAdManager::LoadRewardedAd() {
    // Several triggers may fall together, and this lets one request run at a time. Without a
    // network nothing is scheduled here; WatchNetwork takes over when it returns.
    if (isLoading || !Reachable()) return;
    isLoading = true;
    AdvertNetwork::Load(
        AdvertKind::Rewarded, [self = Ref(this)](auto advert, const std::string& detail) {
            if (!self) return;
            self->isLoading = false;
            if (advert) {
                Log::Info("Rewarded Ad Loaded.");
                self->rewardedAd = std::move(advert);
            } else {
                Log::Warning("Ad Load Failed: " + detail);
                self->AfterReal(RetrySeconds, [self] { self->LoadRewardedAd(); });
            }
        });
}

void RewardedAdManager::OnFrame(float) {
    CheckSkip();
    WatchNetwork();
}

void RewardedAdManager::CheckSkip() {
    if (closedTicks == 0 || Clock::UtcTicks() - closedTicks <= RewardTicks) return;
    if (!rewardGranted) GameAnalytics::AdRewardSkip(showPlacement);
    closedTicks = 0;
}

void RewardedAdManager::WatchNetwork() {
    const Device::Network now = Device::Now().network;
    // The exchange stands first so that each frame records the present state, also when the method
    // then returns. A change from one kind of network to another counts as a return too.
    if (std::exchange(lastReachability, now) == now || !Reachable()) return;
    if (rewardedAd && rewardedAd->CanShow()) return;
    Log::Info("Koneksi kembali! Mencoba reload iklan...");
    // Only the latest change may start the load, so the settling time runs from there.
    Stop(delayedLoad);
    delayedLoad = AfterReal(SettleSeconds, [this] { LoadRewardedAd(); });
}

void RewardedAdManager::OnFocus(bool gained) {
    if (gained && !rewardedAd) LoadRewardedAd();
}

void RewardedAdManager::ShowAd(std::function<void()> onRewarded) {
    const std::string placement = GameAnalytics::CurrentAdPlacement();
    // Read and cleared at once, so that a later show that names no placement does not inherit this
    // one.
    GameAnalytics::SetAdPlacement("");
    if (!rewardedAd || !rewardedAd->CanShow()) {
        Log::Info("Iklan belum siap.");
        GameAnalytics::AdRewardNotReady(placement);
        TellNotReady();
        return LoadRewardedAd();
    }

    showPlacement = placement;
    rewardGranted = failedToOpen = false;
    closedTicks = 0;
    GameAnalytics::AdRewardRequest(placement);
    isShowing = true;
    AdAudio::Pause();
    // The action and placement are captured by value: a late reward is booked under its own
    // placement, and it is paid even if the manager has gone with its scene. Only Hear needs the
    // manager.
    rewardedAd->Show([=, self = Ref(this)](AdvertEvent event, const std::string& detail) mutable {
        if (self) self->Hear(event, detail);
        if (event != AdvertEvent::Rewarded) return;
        GameAnalytics::AdRewardComplete(placement);
        const Preferences::Together reward;
        // A network may tell it twice.
        if (const auto action = std::exchange(onRewarded, {})) action();
    });
}

void RewardedAdManager::TellNotReady() {
    if (ModalAdsNotReady) ModalAdsNotReady->SetActive(true);
}

void RewardedAdManager::Hear(AdvertEvent event, const std::string& detail) {
    switch (event) {
    case AdvertEvent::Rewarded: rewardGranted = true; return;
    case AdvertEvent::Closed:
        Log::Info("Ad Closed.");
        closedTicks = Clock::UtcTicks();
        break;
    case AdvertEvent::FailedToOpen:
        Log::Warning("Ad Failed to Show: " + detail);
        failedToOpen = true;
        TellNotReady();
        break;
    default: return;
    }
    isShowing = false;
    AdAudio::Resume();
    rewardedAd.reset();
    LoadRewardedAd();
}
