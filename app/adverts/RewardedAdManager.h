#pragma once

#include "app/adverts/AdvertNetwork.h"
#include "engine/device/Device.h"
#include "engine/objects/Object.h"

// Adverts that the player watches for a reward. Each scene that offers some has a manager, which
// keeps one advert ready. Say first what it is for:
//
//   GameAnalytics::SetAdPlacement("spin_wheel");
//   RewardedAdManager::Instance->ShowAd([wheel = Ref(this)] { if (wheel) wheel->Spin(); });
class RewardedAdManager : public Component {
public:
    static inline Ref<RewardedAdManager> Instance;

    Ref<Object> ModalAdsNotReady;  // shown when an advert is wanted and none is there

    // The action comes once, when the reward is earned, and never if it is not. Most often the
    // advert still covers the screen then. What the action changes in the preferences is on the
    // disk when it ends.
    void ShowAd(std::function<void()> onRewarded);
    bool IsShowing() const { return isShowing; }  // ask right after ShowAd whether one came up

    bool FailedToOpen() const { return failedToOpen; }  // the last one, after it seemed to come

    void LoadRewardedAd();

    void OnCreate() override;
    void OnFrame(float) override;
    void OnFocus(bool gained) override;

private:
    void TellNotReady();
    void Hear(AdvertEvent event, const std::string& detail);
    void CheckSkip();
    void WatchNetwork();

    std::optional<Advert> rewardedAd;
    std::function<void()> onRewarded;
    std::string showPlacement;  // of the advert on the screen, until it is known whether it paid
    bool isLoading = false, isShowing = false, rewardGranted = false, failedToOpen = false;
    int64_t closedTicks = 0;  // UTC; 0 while no close waits for its reward
    Device::Network lastReachability = Device::Network::None;
    Sequence delayedLoad;
};
