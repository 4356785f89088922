#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

// What one hears of the machine that rolls over a car, and of a hand that washes one. All are
// loops.

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Air or water between two tones, which swells a whole number of times in the loop. Its end lies
// over its beginning, or one would hear the seam.
struct Rush {
    float low, high;  // how open it is to both
    float loudness;
    int swells;
    float depth;  // of the swells, from 0 to 1
};

void AddRush(Track& track, float seconds, float pan, const Rush& rush) {
    constexpr float Over = 1;
    LowPass low{rush.low}, high{rush.high}, higher{rush.high};
    track.Add(0, seconds + Over, pan, [&](float time) {
        const float air = higher(high(Any(-1, 1)));
        const float swell = std::sin(2 * Pi * float(rush.swells) * time / seconds + 2 * pan);
        const float ends = std::sqrt(std::min({time / Over, (seconds + Over - time) / Over, 1.0f}));
        return rush.loudness * (air - low(air)) * ends * (1 - rush.depth * (0.5f + 0.5f * swell));
    });
}

}  // namespace

// A geared motor, and wheels on a rail: a hum that sings a little, with the teeth in it.
Track WashMotor() {
    constexpr float Seconds = 6;
    Track track(Seconds, true);
    struct Tone {
        float hertz, loudness, waver;  // all of them whole in the loop
    };
    for (const Tone& tone : {Tone{50, 0.20f, 0}, {100, 0.34f, 0.4f}, {200, 0.14f, 0.8f},
             {311, 0.10f, 1.2f}, {622, 0.05f, 1.6f}, {933, 0.022f, 2}}) {
        track.Add(0, Seconds, 0, [=](float time) {
            const float turn = 2 * Pi * time / Seconds;
            return tone.loudness * (0.85f + 0.15f * std::sin(turn * 9 + tone.hertz)) *
                   std::sin(
                       2 * Pi * tone.hertz * time + tone.hertz + tone.waver * std::sin(turn * 14));
        });
    }
    AddRush(track, Seconds, 0, {0.01f, 0.06f, 0.9f, 12, 0.4f});
    track.AddRoom(0.06f, 0.3f);
    track.SetPeak(0.45f);
    return track;
}

// Wet bristles slap the paint once for each strip that comes round, on the left, above and on the
// right.
Track WashBrush() {
    constexpr float Seconds = 6;
    constexpr int Slaps = 56;  // 140 turns a minute, with four dark strips and four bright ones
    Track track(Seconds, true);
    for (const float side : {-0.7f, 0.0f, 0.7f}) {
        AddRush(track, Seconds, side, {0.03f, 0.3f, 0.35f, 14, 0.5f});
        for (int i = 0; i < Slaps; ++i) {
            const float start = (float(i) + 0.33f * (side + 0.7f) + Any(-0.06f, 0.06f) + 0.1f) *
                                Seconds / Slaps;
            const float strength = Any(0.6f, 1);
            LowPass soft{0.2f}, deep{0.02f};
            track.Add(start, 0.1, side, [&](float time) {
                const float cloth = soft(Any(-1, 1));
                return 1.1f * strength * (cloth - deep(cloth)) * SmoothStep(0, 0.012f, time) *
                       std::exp(-time / 0.024f) * SmoothStep(0.1f, 0.08f, time);
            });
        }
    }
    track.SetPeak(0.4f);
    return track;
}

// Jets drum on sheet metal: a sharp hiss above, a hollow rumble below, and drops that fall back.
Track WashJets() {
    constexpr float Seconds = 9;
    Track track(Seconds, true);
    for (const float side : {-0.8f, 0.0f, 0.8f}) {
        AddRush(track, Seconds, side, {0.08f, 0.55f, 0.3f, 4, 0.25f});
        AddRush(track, Seconds, side, {0.008f, 0.035f, 1.6f, 7, 0.35f});
    }
    for (float start = 0; start < Seconds; start += Any(0, 0.02f)) {
        const float hertz = Any(500, 1900), loudness = Any(0.01f, 0.05f);
        track.Add(start, 0.03, Any(-0.9f, 0.9f), [=](float time) {
            return loudness * std::sin(2 * Pi * hertz * (1 + 5 * time) * time) *
                   SmoothStep(0, 0.001f, time) * std::exp(-time / 0.005f) *
                   SmoothStep(0.03f, 0.025f, time);
        });
    }
    track.SetPeak(0.4f);
    return track;
}

// Two blowers, not quite at the same speed, and the air that they press through the slots.
Track WashDryer() {
    constexpr float Seconds = 8;
    Track track(Seconds, true);
    for (const float side : {-0.5f, 0.5f}) {
        AddRush(track, Seconds, side, {0.015f, 0.16f, 1, 3, 0.2f});
        const float whine = side < 0 ? 466 : 469;
        track.Add(0, Seconds, side, [=](float time) {
            return 0.05f * std::sin(2 * Pi * whine * time) +
                   0.03f * std::sin(4 * Pi * whine * time + 1) +
                   0.05f * std::sin(2 * Pi * whine / 4 * time);
        });
    }
    track.AddRoom(0.05f, 0.3f);
    track.SetPeak(0.4f);
    return track;
}

// By hand, in circles: a stroke away and one back for each of them, the second one softer.
static Track Rubbing(float low, float high, float squeak) {
    constexpr float Seconds = 6;
    constexpr int Circles = 9;
    Track track(Seconds, true);
    for (int i = 0; i < 2 * Circles; ++i) {
        const float length = Seconds / Circles / 2 * Any(0.85f, 1.1f), pan = i % 2 ? 0.15f : -0.15f,
                    strength = Any(0.7f, 1) * (i % 2 ? 0.7f : 1);
        const float hertz = Any(420, 760);
        LowPass below{low}, above{high}, higher{high};
        track.Add((float(i) + Any(0, 0.15f)) * Seconds / Circles / 2, length, pan, [&](float time) {
            const float share = time / length, press = std::sin(Pi * std::min(share, 1.0f));
            const float air = higher(above(Any(-1, 1)));
            // Where water runs out below it, it sings.
            const float sings = squeak * press * press * press *
                                std::sin(2 * Pi * (hertz + 260 * share) * time);
            return strength * press * (air - below(air) + sings);
        });
    }
    track.AddRoom(0.05f, 0.25f);
    return track;
}

Track HandSponge() {
    Track track = Rubbing(0.04f, 0.34f, 0.012f);
    // Foam crackles.
    for (float start = 0; start < 6; start += Any(0, 0.035f)) {
        const float hertz = Any(1800, 4200), loudness = Any(0.01f, 0.05f);
        track.Add(start, 0.012, Any(-0.3f, 0.3f), [=](float time) {
            return loudness * std::sin(2 * Pi * hertz * time) * std::exp(-time / 0.0025f) *
                   SmoothStep(0.012f, 0.009f, time);
        });
    }
    track.SetPeak(0.4f);
    return track;
}

Track HandCloth() {
    Track track = Rubbing(0.09f, 0.5f, 0.05f);
    track.SetPeak(0.3f);
    return track;
}
