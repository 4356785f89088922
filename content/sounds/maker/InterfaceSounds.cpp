#include "content/sounds/maker/Instruments.h"
#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

namespace {

// Coins that fall into a purse.
void DropCoins(Track& track, double start, int count) {
    for (int i = 0; i < count; ++i) {
        PlayCoin(track, {.start = start + 0.05 * i + Any(0, 0.03f),
                            .hertz = Any(2400, 3800),
                            .loudness = Any(0.06f, 0.12f),
                            .pan = Any(-0.5f, 0.5f)});
    }
}

Track Finish(Track track, float peak) {
    track.FadeOut(0.9f * float(track.samples.size()) / Track::Rate);
    track.SetPeak(peak);
    return track;
}

}  // namespace

Track Click() {
    Track track(0.12);
    PlayBamboo(track, {.hertz = 880});
    return Finish(track, 0.3f);
}

Track ControlClick() {
    Track track(0.16);
    PlayBamboo(track, {.hertz = 520});
    PlayBamboo(track, {.start = 0.04, .hertz = 690, .loudness = 0.6f});
    return Finish(track, 0.3f);
}

Track Confirm() {
    Track track(1);
    PlayBamboo(track, {.hertz = 880, .loudness = 0.5f});
    PlayGender(track, {.hertz = Hertz("D5"), .loudness = 0.6f});
    PlayGender(track, {.start = 0.09, .hertz = Hertz("A5")});
    track.AddRoom(0.1f, 0.8f);
    return Finish(track, 0.4f);
}

// Air that passes by.
Track Whoosh() {
    constexpr float Seconds = 0.32f;
    Track track(Seconds);
    LowPass soft{}, softer{}, low{};
    track.Add(0, Seconds, 0, [&](float time) {
        const float wave = std::sin(std::numbers::pi_v<float> * time / Seconds);
        soft.open = softer.open = 0.04f + 0.08f * wave * wave;
        low.open = soft.open / 3;
        const float air = softer(soft(Any(-1, 1)));
        return wave * wave * (air - low(air));
    });
    return Finish(track, 0.25f);
}

Track EarnMoney() {
    Track track(1.4);
    double start = 0;
    for (const char* note : {"D5", "F#5", "A5", "D6"}) {
        PlayGender(track, {.start = start, .hertz = Hertz(note), .loudness = 0.8f});
        start += 0.075;
    }
    DropCoins(track, 0.1, 9);
    track.AddRoom(0.12f, 1);
    return Finish(track, 0.45f);
}

Track LowMoney() {
    Track track(0.5);
    PlayBamboo(track, {.hertz = Hertz("A4")});
    PlayBamboo(track, {.start = 0.13, .hertz = Hertz("F#4")});
    return Finish(track, 0.4f);
}

// Each bus that comes home brings some: it is heard often, so it is soft.
Track Cash() {
    Track track(0.7);
    PlayGender(track, {.hertz = Hertz("A5"), .loudness = 0.5f});
    DropCoins(track, 0.02, 4);
    return Finish(track, 0.35f);
}
