#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// A tone that ends in a loop as it has begun.
float Whole(float hertz, float seconds) {
    return std::round(hertz * seconds) / seconds;
}

}  // namespace

// Twelve large cylinders that drive a generator: two engines half a beat apart, and its hum.
Track TrainEngine() {
    constexpr float Rpm = 560, Load = 0.65f, Seconds = 12;
    Track track = Diesel(Rpm, Load, Seconds);
    const size_t count = track.samples.size(), late = size_t(Track::Rate * 120 / Rpm / 12);
    const std::vector<float2> first = track.samples;
    for (size_t i = 0; i < count; ++i)
        track.samples[(i + late) % count] += 0.8f * first[i];
    track.Soften(0.17f);

    const float length = float(count) / Track::Rate;
    track.Add(0, length, 0, [=](float time) {
        float hum = 0;
        for (const float2 tone : {float2(75, 0.11f), {150, 0.08f}, {300, 0.035f}, {1240, 0.008f}})
            hum += tone.y * std::sin(2 * Pi * Whole(tone.x, length) * time);
        return hum;
    });
    track.quality = 0.8f;
    track.SetPeak(0.6f);
    return track;
}

// Steam leaves the cylinders in puffs, four for each turn of the wheels, the first one the loudest.
Track SteamEngine() {
    constexpr int Puffs = 24;
    constexpr float Apart = 0.21f;
    Track track(Puffs * Apart, true);
    for (int i = 0; i < Puffs; ++i) {
        const float strength = (i % 4 ? 0.8f : 1) * Any(0.94f, 1.06f);
        LowPass air{0.16f}, deep{0.018f};
        track.Add(i * Apart, 0.34, 0, [&](float time) {
            const float noise = air(Any(-1, 1));
            return strength * (noise - deep(noise)) * SmoothStep(0, 0.022f, time) *
                   std::exp(-time / 0.075f);
        });
        track.Add(i * Apart, 0.2, 0, [=](float time) {
            return 0.16f * strength * std::sin(2 * Pi * 86 * time) * SmoothStep(0, 0.01f, time) *
                   std::exp(-time / 0.05f);
        });
    }
    track.AddRoom(0.12f, 0.5f);
    track.SetPeak(0.6f);
    return track;
}

// Iron blocks on iron wheels: they rub, and sing in a few tones that come and go.
Track TrainBrake() {
    constexpr float Seconds = 8, Over = 1;
    Track track(Seconds, true);
    LowPass rub{0.14f}, dull{0.04f};
    track.Add(0, Seconds + Over, 0, [&](float time) {
        const float noise = rub(Any(-1, 1)), turns = 0.75f + 0.25f * std::sin(2 * Pi * 3 * time);
        // The ends are laid over each other, or one would hear the seam.
        return 1.5f * turns * (noise - dull(noise)) *
               std::sqrt(std::min({time / Over, (Seconds + Over - time) / Over, 1.0f}));
    });
    struct Song {
        float hertz, loudness, pan;
        int swells;  // in the loop
    };
    for (const Song& song : {Song{1130, 0.10f, -0.4f, 3}, {1710, 0.13f, 0.3f, 2},
             {2380, 0.07f, -0.2f, 5}, {3290, 0.035f, 0.5f, 4}}) {
        track.Add(0, Seconds, song.pan, [&](float time) {
            const float turn = 2 * Pi * time / Seconds;
            const float swell = 0.5f + 0.5f * std::sin(turn * float(song.swells) + song.hertz),
                        waver = 1.5f * std::sin(turn * 24);
            return song.loudness * swell * swell *
                   std::sin(2 * Pi * Whole(song.hertz, Seconds) * time + waver);
        });
    }
    track.AddRoom(0.08f, 0.3f);
    track.SetPeak(0.45f);
    return track;
}

// A hammer on a bronze bell, a little more than twice a second.
Track CrossingBell() {
    constexpr int Strokes = 8;
    constexpr float Apart = 0.44f;
    Track track(Strokes * Apart, true);
    for (int i = 0; i < Strokes; ++i) {
        const float strength = i % 2 ? 0.82f : 1;  // it swings to and fro
        track.Add(i * Apart, 1.6, 0, [=](float time) {
            struct Partial {
                float hertz, loudness, seconds;
            };
            float sound = 0;
            for (const Partial& part : {Partial{698, 0.5f, 0.5f}, {1046, 0.8f, 0.36f},
                     {1412, 0.6f, 0.28f}, {2093, 0.42f, 0.16f}, {3140, 0.22f, 0.07f}})
                sound += part.loudness * std::sin(2 * Pi * part.hertz * time) *
                         std::exp(-time / part.seconds);
            return strength * sound * std::min(time / 0.0015f, 1.0f) * SmoothStep(1.6f, 1.2f, time);
        });
    }
    track.AddRoom(0.12f, 0.7f);
    track.SetPeak(0.4f);
    return track;
}
