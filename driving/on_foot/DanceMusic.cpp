/*
 * Starts a looping tune when the animator enters a numbered dance, and fades it out once he does
 * something else.
 */
#include "driving/on_foot/DanceMusic.h"

#include "engine/base/Number.h"

#include <algorithm>

namespace {

constexpr int LastWithMusic = 14;    // then come push-ups, cheers and greetings
constexpr float TuneSeconds = 4.4f;  // two bars, at its own speed
constexpr float Volume = 0.7f, FadeSeconds = 0.5f;

}  // namespace

void DanceMusic::OnCreate() {
    auto& voice = Owner().Add<SoundSource>();
    voice.group = "Music";
    voice.loop = true;
    voice.inSpace = 1;
    voice.nearest = 4;
    voice.farthest = 30;
    voice.fall = SoundSource::Fall::Linear;
}

const Motion* DanceMusic::Dance() const {
    const std::string_view state = dancer ? dancer->State() : "";
    // States beyond the last number give null, as does a missing dancer, and the tune fades.
    for (int number = 1; number <= LastWithMusic; ++number)
        if (state == "Dance " + Digits(number)) return dancer->Playing();
    return nullptr;
}

void DanceMusic::OnFrame(float dt) {
    auto& voice = *Get<SoundSource>();
    if (const Motion* dance = Dance()) {
        if (!voice.Playing()) {
            // Tune and pitch are chosen only at the start, so a change of dance keeps them. A loop
            // of 4 seconds gives 1.1; one of 5 would give 0.88 and is held at 0.9.
            voice.sound = tune;
            // What ends by itself is a trick, not a bar.
            voice.pitch = dance->loops ? std::clamp(TuneSeconds / dance->seconds, 0.9f, 1.1f) : 1;
            voice.Play();
        }
        // A dance begun during the fade brings the running tune back to full volume.
        voice.volume = Volume;
    } else if (voice.Playing()) {
        voice.volume = MoveTowards(voice.volume, 0, Volume * dt / FadeSeconds);
        if (voice.volume == 0) voice.Stop();
    }
}
