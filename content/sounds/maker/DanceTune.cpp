#include "content/sounds/maker/Orchestra.h"
#include "content/sounds/maker/Sounds.h"

namespace {

// What comes from the driver's telephone while he dances. Two bars are as long as most dances, so
// his steps fall on its beats.

constexpr double Beat = 0.55;  // seconds
constexpr int BeatsPerBar = Orchestra::BeatsPerBar;

const std::vector<Chord> Chords = {{"A1", "A3", "C4", "E4"}, {"F1", "A3", "C4", "F4"},
    {"C2", "G3", "C4", "E4"}, {"G1", "G3", "B3", "D4"}, {"A1", "A3", "C4", "E4"},
    {"F1", "A3", "C4", "F4"}, {"D2", "A3", "D4", "F4"}, {"E2", "G#3", "B3", "E4"}};

// One bar a line; the flute answers the bronze.
constexpr const char* Bronze = R"(
    A4 0.5  C5 0.5  E5 0.5  A5 1  E5 0.5  G5 0.5  E5 0.5
    F5 0.5  E5 0.5  C5 0.5  A4 1  C5 0.5  A4 1
    G4 0.5  C5 0.5  E5 0.5  G5 1  E5 0.5  C5 0.5  E5 0.5
    D5 1.5  B4 0.5  G4 1  B4 1
    A4 0.5  C5 0.5  E5 0.5  A5 1  E5 0.5  G5 0.5  E5 0.5
    F5 0.5  E5 0.5  C5 0.5  F5 1  E5 0.5  C5 1
    D5 0.5  F5 0.5  A5 0.5  D5 1  F5 0.5  A5 1
    G#5 1.5  E5 0.5  B4 0.5  D5 0.5  G#4 1)";
constexpr const char* Flute = R"(
    - 4
    - 2  C6 0.5  B5 0.5  A5 1
    - 4
    - 2  D6 0.5  B5 0.5  G5 1
    - 4
    - 2  C6 0.5  A5 0.5  F5 1
    - 4
    B5 1  G#5 1  E5 0.5  G#5 0.5  B5 1)";

const Curve Strength{{{0, 1}, {8, 1}}};

struct Hit {
    double beat;
    float hertz, loudness;
};

}  // namespace

Track DanceTune() {
    constexpr float Boom = 62, Dang = 124, Tak = 214;
    constexpr Hit Drums[] = {{0, Boom, 0.34f}, {0.75, Dang, 0.10f}, {1, Boom, 0.26f},
        {1.5, Dang, 0.16f}, {2, Boom, 0.34f}, {2.5, Boom, 0.16f}, {3, Boom, 0.26f},
        {3.5, Dang, 0.20f}, {3.75, Dang, 0.12f}, {1, Tak, 0.17f}, {3, Tak, 0.19f}};
    Track track(Beat * BeatsPerBar * double(Chords.size()), true);
    Orchestra orchestra(track, Beat, Strength);
    for (size_t bar = 0; bar < Chords.size(); ++bar) {
        const double beat = double(bar * BeatsPerBar);
        for (const Hit& hit : Drums)
            orchestra.Play(
                PlayKendang, beat + hit.beat, {.hertz = hit.hertz, .loudness = hit.loudness});
        for (int i = 0; i < 8; ++i) {
            orchestra.Play(
                PlayShaker, beat + i / 2.0, {.loudness = i % 2 ? 0.11f : 0.04f, .pan = 0.4f});
            // The bass jumps up an octave between the beats.
            const float bass = Hertz(Chords[bar][0]) * (i % 2 ? 2.0f : 1.0f);
            orchestra.Play(
                PlayKacapi, beat + i / 2.0, {.hertz = bass, .loudness = i % 2 ? 0.17f : 0.28f});
        }
        for (const double at : {0.5, 1.5, 2.5, 3.5}) {
            for (size_t note = 1; note < Chords[bar].size(); ++note)
                orchestra.Play(PlayKacapi, beat + at,
                    {.hertz = Hertz(Chords[bar][note]), .loudness = 0.07f, .pan = -0.4f});
        }
    }
    orchestra.Sing(PlayGender, 0, Bronze, {.loudness = 0.24f, .pan = 0.15f});
    orchestra.Sing(PlaySuling, 0, Flute, {.loudness = 0.11f, .pan = -0.15f});
    track.AddRoom(0.07f, 0.9f);
    track.SetPeak(0.52f);
    return track;
}
