#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

#include <span>

namespace {

// No two cylinders are quite alike, which makes the engine throb.
constexpr float Cylinders[] = {1, 0.84f, 1.1f, 0.92f, 1.14f, 0.88f};

float Swing(float hertz, float time) {
    return std::sin(2 * std::numbers::pi_v<float> * hertz * time);
}

// One of the tones in which pipes and block ring at each blow.
struct Ring {
    float hertz, loudness, seconds;
};
constexpr Ring Boom[] = {
    {58, 0.35f, 0.030f}, {112, 0.8f, 0.022f}, {196, 1, 0.014f}, {345, 0.8f, 0.009f}};
constexpr Ring Knock[] = {
    {640, 1, 0.007f}, {1130, 0.9f, 0.005f}, {1870, 0.6f, 0.004f}, {2900, 0.35f, 0.003f}};

void Blow(Track& track, double start, float loudness, float size, std::span<const Ring> rings) {
    track.Add(start, 0.16, 0, [=](float time) {
        float sound = 0;
        for (const Ring& ring : rings)
            sound += ring.loudness * Swing(ring.hertz / size, time) *
                     std::exp(-time / (ring.seconds * size));
        return loudness * std::min(time / 0.001f, 1.0f) * sound;
    });
}

// The blow of one cylinder. Under load it booms; idling, one hears above all the block knock.
void Fire(Track& track, double start, float strength, float load, const EngineKind& kind) {
    Blow(track, start, strength * (0.30f + 0.70f * load), kind.size, Boom);
    Blow(track, start, strength * kind.knock * Any(0.5f, 1.5f) * (0.20f + 0.15f * load), kind.size,
        Knock);
    LowPass bright{0.5f}, dull{0.15f};
    track.Add(start, 0.04, 0, [&](float time) {
        const float noise = bright(Any(-1, 1));
        return strength * 0.5f * (noise - dull(noise)) * std::exp(-time / 0.006f);
    });
}

}  // namespace

// At a steady speed. It loops after whole turns, so it can be played faster or slower without a
// seam.
Track Diesel(float rpm, float load, float seconds, const EngineKind& kind) {
    const double cycle = 120 / rpm;  // in two turns each cylinder fires once
    const int cycles = static_cast<int>(std::round(seconds / cycle));
    const auto length = static_cast<float>(cycles * cycle);
    Track track(cycles * cycle, true);
    for (int i = 0; i < cycles * kind.cylinders; ++i) {
        const float late = Any(0, 0.001f) * (1 - load);  // an idling engine fires less evenly
        Fire(track, i * cycle / kind.cylinders + late,
            Cylinders[i % kind.cylinders] * Any(0.92f, 1.08f), load, kind);
    }

    // The air that it draws in, and the turbocharger's whistle, which ends where it began.
    LowPass air{0.12f}, deep{0.02f};
    const float whistle = std::round((1700 + 1.1f * rpm) * length) / length;
    track.Add(0, length, 0, [&](float time) {
        const float wind = air(Any(-1, 1));
        return (0.05f + 0.22f * load) * (wind - deep(wind)) +
               0.006f * load * kind.whistle * Swing(whistle, time);
    });
    track.AddRoom(0.05f, 0.25f);

    // Each blow only pushes. What is left of it on average nobody hears, but it would take up room.
    float2 middle(0);
    for (const float2& sample : track.samples)
        middle += sample / float(track.samples.size());
    for (float2& sample : track.samples)
        sample -= middle;
    track.SetPeak(
        (0.65f + 0.25f * load) * std::pow(rpm / kind.mostRpm, 0.3f) * std::sqrt(kind.size));
    return track;
}
