#pragma once

#include "app/adverts/AdvertNetwork.h"
#include "engine/objects/Component.h"

// Adverts at natural breaks, such as the way back to the menu.
class Interstitial : public Component {
public:
    static inline Ref<Interstitial> OfLoading;  // the loading screen's, there for the whole run

    bool IsReady() const { return interstitialAd && interstitialAd->CanShow(); }
    // The action always comes, and once: after the advert, or at once when there is none.
    void ShowAd(std::function<void()> onClosed = {});
    void LoadAd();

    void OnCreate() override { LoadAd(); }

private:
    void Hear(AdvertEvent event);
    void Close();

    std::optional<Advert> interstitialAd;
    std::function<void()> OnAdClosed;
};
