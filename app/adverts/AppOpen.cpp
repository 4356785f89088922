/*
 * Keeps one app open advert loaded and shows it when the game comes back to the foreground. The
 * answer to the network's start triggers the first load, and each close triggers the next. Sound
 * is paused before an advert is shown, and both of its endings, closed or failed to open, ask for
 * it back.
 */
#include "app/adverts/AppOpen.h"

#include "app/adverts/AdAudio.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"

namespace {

constexpr double MinutesFresh = 4 * 60;

}  // namespace

void AppOpen::OnCreate() {
    // The answer comes in a later frame, when the component may be gone, hence the Ref that is
    // tested first.
    AdvertNetwork::Start([self = Ref(this)](const auto&) {
        if (self) self->LoadAd();
    });
}

void AppOpen::OnPause() {
    Log::Info("App State changed to : Background");
}

void AppOpen::OnResume() {
    Log::Info("App State changed to : Foreground");
    ShowAd();
}

bool AppOpen::IsReady() const {
    return appOpenAd && appOpenAd->CanShow() && Clock::Local() < expireTime;
}

void AppOpen::LoadAd() {
    if (appOpenAd) Log::Info("Destroying app open ad.");
    // Dropped before the request goes out, so IsReady is false while loading and stays so if the
    // load fails.
    appOpenAd.reset();

    Log::Info("Loading app open ad.");
    AdvertNetwork::Load(
        AdvertKind::AppOpen, [self = Ref(this)](auto advert, const std::string& detail) {
            if (!advert)
                return Log::Error("App open ad failed to load an ad with error : " + detail);
            Log::Info("App open ad loaded with response : " + detail);
            if (!self) return;
            self->appOpenAd = std::move(advert);
            // Counted from the arrival of the advert, not from the request: one that arrives at
            // 10:00 is ready until just before 14:00.
            self->expireTime = Clock::Local().AddMinutes(MinutesFresh);
        });
}

void AppOpen::ShowAd() {
    if (!IsReady()) return Log::Error("App open ad is not ready yet.");
    Log::Info("Showing app open ad.");
    AdAudio::Pause();
    appOpenAd->Show([self = Ref(this)](AdvertEvent event, const std::string& detail) {
        if (self) self->Hear(event, detail);
    });
}

void AppOpen::Hear(AdvertEvent event, const std::string& detail) {
    switch (event) {
    case AdvertEvent::Paid: return Log::Info("App open ad paid " + detail + ".");
    case AdvertEvent::Impression: return Log::Info("App open ad recorded an impression.");
    case AdvertEvent::Clicked: return Log::Info("App open ad was clicked.");
    case AdvertEvent::Opened: return Log::Info("App open ad full screen content opened.");
    case AdvertEvent::Closed:
        Log::Info("App open ad full screen content closed.");
        AdAudio::Resume();
        return LoadAd();
    case AdvertEvent::FailedToOpen:
        Log::Error("App open ad failed to open full screen content with error : " + detail);
        return AdAudio::Resume();
    case AdvertEvent::Rewarded: return;
    }
}
