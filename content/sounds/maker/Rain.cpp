#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Air between two tones. Its high end falls off softly, or an hour of it would tire the ear.
struct Hiss {
    LowPass low, high, higher{high.open};

    float operator()() {
        const float air = higher(high(Any(-1, 1)));
        return air - low(air);
    }
};

// One long even sound out of short ones that swell and fade into each other, each from its own
// side.
void AddBed(Track& track, double seconds, float low, float high, float loudness) {
    constexpr float Half = 2;
    for (const float side : {-0.85f, 0.0f, 0.85f}) {
        for (double start = 0; start < seconds; start += Half) {
            Hiss hiss{{low}, {high}};
            const float gust = loudness * Any(0.75f, 1.25f);
            track.Add(start, 2 * Half, side,
                [&](float time) { return gust * hiss() * std::sin(Pi * time / (2 * Half)); });
        }
    }
}

// A drop taps on what it hits. In water it also encloses a bubble, which rings higher and higher.
void AddDrop(Track& track, double start, float loudness, float hertz, float bubble) {
    constexpr float Seconds = 0.03f;
    LowPass soft{Any(0.1f, 0.3f)};
    float phase = 0;
    track.Add(start, Seconds, Any(-0.9f, 0.9f), [&](float time) {
        phase += 2 * Pi * hertz * (1 + 6 * time) / Track::Rate;
        const float tap = soft(Any(-1, 1)) * std::exp(-time * 600);
        const float ring = bubble * std::sin(phase) * std::exp(-time * 220);
        return loudness * (tap + ring) * SmoothStep(0, 0.001f, time) *
               SmoothStep(Seconds, Seconds - 0.005f, time);
    });
}

void AddDrops(Track& track, double seconds, float perSecond, float loudest, float bubble) {
    for (double start = 0; start < seconds; start += Any(0, 2 / perSecond)) {
        // Most are far away. One that stands out would be known again when the loop comes round.
        const float near = Any(0, 1);
        AddDrop(track, start, loudest * (0.4f + 0.6f * near * near), Any(900, 2600), bubble);
    }
}

// A clap that rolls on between the clouds: each echo comes later, duller and longer.
Track Thunder(float seconds, float nearness) {
    Track track(seconds);
    float open = 0.05f * nearness + 0.008f;
    for (float start = 0.05f; start < seconds * 0.7f; start += Any(0.15f, 0.8f)) {
        const float length = Any(1.2f, 3.0f),
                    swell = start < 0.1f ? 0.03f / nearness : Any(0.1f, 0.5f),
                    loudness = Any(0.5f, 1) * std::exp(-2.2f * start / seconds) / std::sqrt(open);
        LowPass soft{open}, softer{open}, rumble{0.004f};
        track.Add(start, length, Any(-0.6f, 0.6f), [&](float time) {
            const float air = softer(soft(Any(-1, 1)));
            return loudness * (air - rumble(air)) * SmoothStep(0, swell, time) *
                   std::exp(-2.5f * time / length) * SmoothStep(length, length * 0.7f, time);
        });
        open = std::max(open * 0.86f, 0.008f);
    }
    track.AddRoom(0.3f, 3);
    track.FadeOut(2);
    track.SetPeak(0.45f);
    return track;
}

}  // namespace

// Rain all over the yard.
Track RainLoop() {
    constexpr double Seconds = 46;
    Track track(Seconds, true);
    AddBed(track, Seconds, 0.01f, 0.25f, 0.08f);
    AddDrops(track, Seconds, 350, 0.05f, 0.12f);
    track.SetPeak(0.28f);
    return track;
}

// What falls close to the ear: on leaves, sheet metal and puddles. Another length than the other
// loop's, so that both together do not repeat for ten minutes.
Track RainLight() {
    constexpr double Seconds = 26;
    Track track(Seconds, true);
    AddBed(track, Seconds, 0.03f, 0.2f, 0.03f);
    AddDrops(track, Seconds, 90, 0.12f, 0.3f);
    track.AddRoom(0.12f, 0.5f);
    track.SetPeak(0.25f);
    return track;
}

Track Thunder1() {
    return Thunder(9, 1);
}
Track Thunder2() {
    return Thunder(12, 0.25f);
}
