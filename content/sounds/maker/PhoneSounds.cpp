#include "content/sounds/maker/Instruments.h"
#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

// What a telephone plays. Its small loudspeaker has no depth.

namespace {

void LeaveOutDepth(Track& track) {
    for (const int side : {0, 1}) {
        LowPass depth{0.07f};
        for (float2& sample : track.samples)
            sample[side] -= depth(sample[side]);
    }
}

void Strike(Track& track, double start, const char* note, float loudness) {
    PlayGender(track, {.start = start, .seconds = 0.4, .hertz = Hertz(note), .loudness = loudness});
    PlayBamboo(track, {.start = start, .hertz = Hertz(note), .loudness = 0.5f * loudness});
}

}  // namespace

// A loop: a call and its answer, and a breath.
Track Ringtone() {
    constexpr double Beat = 0.125;
    constexpr const char* Notes[] = {"A5", "D6", "F#6", "A6", "", "F#6", "A6", "", "G5", "C#6",
        "F#6", "A6", "", "F#6", "D6", ""};
    constexpr double Breath = 0.9;
    Track track(Beat * std::size(Notes) + Breath, true);
    double start = 0;
    for (const std::string note : Notes) {
        if (!note.empty()) Strike(track, start, note.c_str(), note == "A6" ? 1 : 0.75f);
        start += Beat;
    }
    LeaveOutDepth(track);
    track.SetPeak(0.4f);
    return track;
}

Track Message() {
    Track track(0.7);
    Strike(track, 0, "A5", 0.8f);
    Strike(track, 0.09, "D6", 1);
    LeaveOutDepth(track);
    track.FadeOut(0.3f);
    track.SetPeak(0.35f);
    return track;
}
