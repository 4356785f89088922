#include "content/sounds/maker/Instruments.h"
#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

namespace {

constexpr double Seconds = 48;

// A gust of wind in the leaves, or at its darkest the road behind the houses.
void Blow(Track& track, double start, float seconds, float open, float loudness) {
    LowPass soft{open}, softer{open};
    track.Add(start, seconds, Any(-0.8f, 0.8f), [&](float time) {
        const float air = softer(soft(Any(-1, 1)));
        return loudness * air * std::sin(std::numbers::pi_v<float> * time / seconds);
    });
}

void Whistle(Track& track, const Note& note, float glide) {
    const auto length = static_cast<float>(note.seconds);
    float phase = 0;
    track.Add(note.start, length, note.pan, [&](float time) {
        phase += note.hertz * std::pow(glide, time / length) / Track::Rate;
        return note.loudness * std::sin(2 * std::numbers::pi_v<float> * phase) *
               std::sin(std::numbers::pi_v<float> * time / length);
    });
}

// Half the houses keep one in a cage on a tall pole: a long coo and a row of short ones.
void SingDove(Track& track, double start, float pan, float loudness) {
    Whistle(track, {start, 0.3, 690, loudness, pan}, 1.12f);
    start += 0.38;
    for (int i = 0; i < 5; ++i, start += 0.15)
        Whistle(track, {start, 0.1, 840 - 12.0f * i, loudness, pan}, 0.94f);
}

void ChirpSparrow(Track& track, double start, float pan, float loudness) {
    for (int i = 0; i < 4; ++i, start += Any(0.12f, 0.3f))
        Whistle(
            track, {start, Any(0.05f, 0.09f), Any(3200, 4200), loudness, pan}, Any(0.75f, 1.3f));
}

}  // namespace

Track YardAmbience() {
    Track track(Seconds, true);
    for (double start = 0; start < Seconds; start += 1.5) {
        Blow(track, start, Any(4, 9), 0.25f, Any(0.004f, 0.03f));
        Blow(track, start, 8, 0.02f, Any(0.03f, 0.09f));
    }
    for (double start = 2; start < Seconds; start += Any(5, 10))
        SingDove(track, start, Any(-0.8f, 0.8f), Any(0.015f, 0.04f));
    for (double start = 0; start < Seconds; start += Any(2, 7))
        ChirpSparrow(track, start, Any(-0.9f, 0.9f), Any(0.008f, 0.03f));
    track.AddRoom(0.2f, 1.2f);
    track.SetPeak(0.3f);
    return track;
}
