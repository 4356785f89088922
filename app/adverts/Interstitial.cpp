/*
 * Holds one interstitial, shows it with sound paused, and runs the caller's action when it ends.
 * Each way out of ShowAd, whether not ready, closed or failed to open, goes through Close, which
 * runs the action at most once. A close also loads the next advert.
 */
#include "app/adverts/Interstitial.h"

#include "app/adverts/AdAudio.h"
#include "engine/base/Log.h"

void Interstitial::LoadAd() {
    if (interstitialAd) Log::Info("Destroying interstitial ad.");
    interstitialAd.reset();

    AdvertNetwork::Load(
        AdvertKind::Interstitial, [self = Ref(this)](auto advert, const std::string& detail) {
            if (!advert)
                return Log::Error("Interstitial ad failed to load an ad with error : " + detail);
            if (self) self->interstitialAd = std::move(advert);
        });
}

void Interstitial::ShowAd(std::function<void()> onClosed) {
    OnAdClosed = std::move(onClosed);
    if (!IsReady()) {
        Log::Error("Interstitial ad is not ready yet.");
        return Close();
    }
    Log::Info("Showing interstitial ad.");
    AdAudio::Pause();
    interstitialAd->Show([self = Ref(this)](AdvertEvent event, const std::string&) {
        if (self) self->Hear(event);
    });
}

void Interstitial::Hear(AdvertEvent event) {
    if (event == AdvertEvent::Closed) {
        Log::Info("Interstitial ad full screen content closed.");
        // Resume must come before Close. The action may show another advert, whose Pause withdraws
        // this request; the other way round, the request would bring the sound back under that
        // advert.
        AdAudio::Resume();
        Close();
        LoadAd();
    } else if (event == AdvertEvent::FailedToOpen) {
        Log::Error("Interstitial ad failed to open");
        AdAudio::Resume();
        Close();
    }
}

void Interstitial::Close() {
    // It may ask for the next advert, so it is forgotten first.
    if (const auto action = std::exchange(OnAdClosed, {})) action();
}
