#include "app/adverts/AdAudio.h"

#include "app/adverts/AdvertNetwork.h"
#include "engine/base/Clock.h"
#include "engine/objects/World.h"
#include "engine/sound/Sounds.h"

#include <atomic>

namespace {

constexpr double StartSeconds = 1;  // an advert that opens may give and take the focus

Ref<AdAudio> runner;
std::atomic<bool> resumeRequested = false;
bool pausedByAd = false;
double pausedAt = 0;  // real time

void ResumeNow() {
    if (std::exchange(pausedByAd, false)) Sounds::SetPaused(false);
}

const Subscription clears = World::OnClear().Listen([] { resumeRequested = pausedByAd = false; });

}  // namespace

void AdAudio::Boot() {
    if (runner) return;
    Object& object = World::ActiveScene().Add("AdAudio");
    object.Keep();
    runner = object.Add<AdAudio>();
}

void AdAudio::Pause() {
    pausedByAd |= !Sounds::Paused();  // or it is the game that wants silence
    pausedAt = Clock::RealTime();
    resumeRequested = false;
    Sounds::SetPaused(true);
}

void AdAudio::Resume() {
    resumeRequested = true;
}

void AdAudio::OnFrame(float) {
    if (resumeRequested.exchange(false)) ResumeNow();
}

// The advert may have ended without a word, and the game must not stay silent for that.
void AdAudio::OnFocus(bool gained) {
    const bool over = !AdvertNetwork::Showing() && Clock::RealTime() - pausedAt > StartSeconds;
    if (gained && over) ResumeNow();
}
