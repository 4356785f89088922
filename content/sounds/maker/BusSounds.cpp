#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

// What the buses of a yard are heard by.

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Compressed air through two reeds, which never sound quite together.
void Toot(Track& track, double start, float seconds, float low, float high) {
    for (const float hertz : {low, high}) {
        LowPass horn{0.22f};
        float phase = 0;
        track.Add(start, seconds + 0.12f, 0, [&, hertz](float time) {
            const float rise = 1 - 0.04f * std::exp(-time / 0.03f);  // the pressure builds up
            phase += hertz * rise / Track::Rate;
            const float reed = std::tanh(3 * std::sin(2 * Pi * phase)) +
                               0.4f * std::sin(4 * Pi * phase + 0.5f);
            return 0.5f * horn(reed) * SmoothStep(0, 0.03f, time) *
                   SmoothStep(seconds + 0.11f, seconds, time);
        });
    }
}

Track Horn(std::initializer_list<float> toots, float low, float high) {
    Track track(2.2);
    double start = 0.01;
    for (const float seconds : toots) {
        Toot(track, start, seconds, low, high);
        start += seconds + 0.16;
    }
    track.AddRoom(0.2f, 0.8f);
    track.FadeOut(0.4f);
    track.SetPeak(0.4f);
    return track;
}

}  // namespace

// Long, low and even: one hears it for an hour.
Track EngineIdle() {
    Track track = Diesel(560, 0.12f, 17);
    track.Soften(0.16f);
    track.SetPeak(0.4f);
    return track;
}

Track EngineGas() {
    Track track = Diesel(1150, 0.8f, 8);
    track.Soften(0.22f);
    track.SetPeak(0.5f);
    return track;
}

// The valve opens with a knock, and the air rushes out.
Track AirBrake() {
    Track track(0.9);
    LowPass low{0.1f}, high{0.35f};
    track.Add(0.005, 0.85, 0, [&](float time) {
        const float air = high(Any(-1, 1));
        return (air - low(air)) * SmoothStep(0, 0.012f, time) *
               (0.8f * std::exp(-time / 0.13f) + 0.2f * std::exp(-time / 0.3f));
    });
    track.Add(0.005, 0.05, 0,
        [](float time) { return 0.5f * std::sin(2 * Pi * 170 * time) * std::exp(-time / 0.01f); });
    track.AddRoom(0.15f, 0.5f);
    track.FadeOut(0.2f);
    track.SetPeak(0.35f);
    return track;
}

// The relay behind the dashboard: it pulls, and lets go again as the lamps go out.
Track Blinker() {
    Track track(0.5);
    const auto tick = [&](double start, float hertz, float loudness) {
        LowPass soft{0.5f};
        track.Add(start, 0.04, 0, [&](float time) {
            const float ring = std::sin(2 * Pi * hertz * time) + 0.5f * soft(Any(-1, 1));
            return loudness * ring * std::exp(-time / 0.004f);
        });
    };
    tick(0.002, 1900, 1);
    tick(0.352, 1450, 0.8f);
    track.AddRoom(0.06f, 0.2f);
    track.SetPeak(0.4f);
    return track;
}

Track Horn1() {
    return Horn({0.16f, 0.5f}, 311, 370);
}
Track Horn2() {
    return Horn({0.4f}, 277, 349);
}
Track Horn3() {
    return Horn({0.13f, 0.13f}, 330, 415);
}
Track ShortHorn() {
    return Horn({0.12f}, 330, 415);
}

// Round enough to be no alarm.
Track ReverseBeep() {
    constexpr float On = 0.34f;
    Track track(0.9, true);
    track.Add(0.02, On, 0, [](float time) {
        const float tone = std::sin(2 * Pi * 920 * time) + 0.15f * std::sin(2 * Pi * 2760 * time);
        return tone * SmoothStep(0, 0.015f, time) * SmoothStep(On, On - 0.03f, time);
    });
    track.SetPeak(0.25f);
    return track;
}

// What a driver hears of his engine, which works ten metres behind him: its beat, and no rattle.
Track CabinDiesel(float rpm, float load, const EngineKind& kind) {
    Track track = Diesel(rpm, load, 3, kind);
    const float near = 1 / (kind.size * kind.size);  // a small truck's driver sits on it
    track.Soften(0.035f * near);
    track.Soften(0.08f * near);
    track.quality = 1;  // or one would hear the seam between such deep tones
    track.SetPeak(0.3f + 0.2f * load);
    return track;
}

// Twelve tyres on asphalt, and the wind about the front.
Track RoadNoise() {
    constexpr float Seconds = 7;
    Track track(Seconds, true);
    for (const float pan : {-0.6f, 0.6f}) {
        LowPass tyres{0.05f}, rumble{0.006f}, wind{0.16f}, noDraught{0.05f};
        // The ends are laid over each other, or one would hear the seam.
        constexpr float Over = 1;
        track.Add(0, Seconds + Over, pan, [&](float time) {
            const float noise = Any(-1, 1), air = wind(noise);
            const float low = tyres(noise);
            const float sound = 1.2f * (low - rumble(low)) + 0.22f * (air - noDraught(air));
            return sound * std::sqrt(std::min({time / Over, (Seconds + Over - time) / Over, 1.0f}));
        });
    }
    track.SetPeak(0.4f);
    return track;
}

// What is left of the fuel goes off in the pipe: a bang, and a few late pops.
Track Backfire() {
    Track track(0.9);
    for (const auto& [at, loudness] : {std::pair(0.002, 1.0f), std::pair(0.075, 0.45f),
             std::pair(0.13, 0.3f), std::pair(0.21, 0.16f)}) {
        LowPass crack{0.45f}, dull{0.04f};
        track.Add(at, 0.3, Any(-0.15f, 0.15f), [&](float time) {
            const float noise = crack(Any(-1, 1));
            const float pipe = std::sin(2 * Pi * (95 + 110 * std::exp(-time / 0.01f)) * time);
            return loudness * (1.3f * (noise - dull(noise)) * std::exp(-time / 0.018f) +
                                  pipe * std::exp(-time / 0.045f));
        });
    }
    track.AddRoom(0.2f, 0.35f);
    track.FadeOut(0.2f);
    track.SetPeak(0.7f);
    return track;
}

// Sheet metal and plastic, and all that stands loose in a bus.
Track Thump() {
    Track track(1.1);
    track.Add(0.002, 0.5, 0, [](float time) {
        return 1.4f * std::sin(2 * Pi * (52 + 40 * std::exp(-time / 0.02f)) * time) *
               std::exp(-time / 0.09f);
    });
    LowPass sheet{0.2f}, dull{0.02f};
    track.Add(0.002, 0.6, 0, [&](float time) {
        const float noise = sheet(Any(-1, 1));
        return 1.1f * (noise - dull(noise)) * std::exp(-time / 0.05f);
    });
    for (int i = 0; i < 9; ++i) {
        const float hertz = Any(280, 1900), loudness = Any(0.05f, 0.16f);
        track.Add(0.02 + Any(0, 0.28f), 0.2, Any(-0.5f, 0.5f), [=](float time) {
            return loudness * std::sin(2 * Pi * hertz * time) * std::exp(-time / 0.03f);
        });
    }
    track.AddRoom(0.15f, 0.4f);
    track.FadeOut(0.2f);
    track.SetPeak(0.8f);
    return track;
}
