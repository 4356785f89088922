#pragma once

#include "app/adverts/Interstitial.h"

// When the game's modes show adverts. They share one pace, so that none follows another too soon.
class CarWashAds {
public:
    static constexpr bool TestMode = false;

    // Names the placement and shows a rewarded advert.
    static void Rewarded(std::string_view placement, std::function<void()> onReward);

    static constexpr float interstitialMinGap = 180;                 // seconds
    static bool TryInterstitial(float minGap = interstitialMinGap);  // whether one came up
    static void OnCarWashed(Interstitial* interstitial);             // every sixth car
    static Interstitial* FindInterstitial();
};
