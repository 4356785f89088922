#include "content/sounds/maker/Orchestra.h"
#include "content/sounds/maker/Sounds.h"

namespace {

// A song of the road in A minor, as it comes from a truck's window: a flute over drums that go
// "dang" at the end of each bar and "dut" at the beginning of the next one.

constexpr double Beat = 0.56;  // seconds
constexpr int BarsPerPart = 8, BeatsPerBar = Orchestra::BeatsPerBar;

const Chord Am{"A1", "A3", "C4", "E4", "A4"};
const Chord Dm{"D2", "A3", "D4", "F4", "A4"};
const Chord G{"G1", "G3", "B3", "D4", "G4"};
const Chord C{"C2", "G3", "C4", "E4", "G4"};
const Chord F{"F1", "A3", "C4", "F4", "A4"};
const Chord E{"E2", "G#3", "B3", "E4", "G#4"};

const std::vector<Chord> Chords = {
    Am, Am, Dm, Dm, G, C, F, E,  // the flute tells its story
    Am, Am, Dm, Dm, G, C, F, E,  // and again, higher
    Dm, Am, E, Am, Dm, Am, E, E  // the bronze answers
};

// One bar a line.
constexpr const char* Story = R"(
    E5 1.5  D5 0.5  C5 1  B4 1
    A4 3  A4 0.5  B4 0.5
    C5 1.5  D5 0.5  F5 1  E5 1
    D5 3  - 1
    D5 1.5  E5 0.5  D5 1  B4 1
    C5 2  E5 1  G5 1
    F5 1.5  E5 0.5  D5 1  C5 1
    B4 2  G#4 1  B4 1)";
constexpr const char* Higher = R"(
    A5 1.5  G#5 0.5  A5 1  E5 1
    C6 1  B5 0.5  A5 0.5  E5 2
    F5 1  A5 1  D6 1.5  C6 0.5
    A5 3  - 1
    B5 1.5  A5 0.5  G5 1  D5 1
    E5 1  G5 1  C6 2
    A5 1  F5 0.5  E5 0.5  D5 1  F5 1
    E5 3  - 1)";
constexpr const char* Bronze = R"(
    D5 0.5  F5 0.5  A5 1  F5 0.5  D5 0.5  A4 1
    C5 0.5  E5 0.5  A5 1  E5 0.5  C5 0.5  A4 1
    B4 0.5  E5 0.5  G#5 1  E5 0.5  B4 0.5  G#4 1
    A4 1  C5 1  E5 2
    D5 0.5  F5 0.5  A5 1  F5 0.5  D5 0.5  A4 1
    C5 0.5  E5 0.5  A5 1  E5 0.5  C5 0.5  A4 1
    B4 0.5  E5 0.5  G#5 1  B5 1  G#5 1
    E5 3  - 1)";

const Curve Strength{{{0, 0.75f}, {8, 0.85f}, {15, 1}, {18, 0.85f}, {23, 0.9f}, {24, 0.75f}}};

struct Hit {
    double beat;
    float hertz, loudness;
};

void PlayDrums(Orchestra& orchestra, double beat, bool lastOfPart) {
    constexpr float Dut = 78, Dang = 118, Tak = 208;
    constexpr Hit Usual[] = {{0, Dut, 0.26f}, {0.75, Tak, 0.05f}, {1, Tak, 0.10f},
        {1.5, Tak, 0.07f}, {2, Dut, 0.12f}, {2.5, Tak, 0.09f}, {3, Dang, 0.24f},
        {3.5, Dang, 0.10f}};
    for (const Hit& hit : Usual)
        orchestra.Play(PlayKendang, beat + hit.beat,
            {.hertz = hit.hertz, .loudness = hit.loudness, .pan = 0.15f});
    for (int i = 0; lastOfPart && i < 4; ++i)
        orchestra.Play(PlayKendang, beat + 2 + i / 4.0,
            {.hertz = i % 2 ? Dang : Tak, .loudness = 0.1f + 0.02f * float(i), .pan = -0.1f});
    for (int i = 0; i < 8; ++i)
        orchestra.Play(
            PlayShaker, beat + i / 2.0, {.loudness = i % 2 ? 0.06f : 0.03f, .pan = 0.45f});
}

// The bass walks, and the chord is struck between the beats.
void PlayStringsOf(Orchestra& orchestra, double beat, const Chord& chord) {
    const float bass = Hertz(chord[0]);
    const Hit steps[] = {
        {0, bass, 0.34f}, {1.5, bass, 0.2f}, {2, 1.5f * bass, 0.24f}, {3, 2 * bass, 0.2f}};
    for (const Hit& step : steps)
        orchestra.Play(
            PlayKacapi, beat + step.beat, {.hertz = step.hertz, .loudness = step.loudness});
    for (const double at : {0.5, 1.5, 2.5, 3.5}) {
        for (size_t note = 2; note < chord.size(); ++note)
            orchestra.Play(PlayKacapi, beat + at + 0.02 * double(note),
                {.hertz = Hertz(chord[note]), .loudness = 0.055f, .pan = -0.4f});
    }
}

}  // namespace

Track HaulierTheme() {
    Track track(Beat * BeatsPerBar * double(Chords.size()), true);
    Orchestra orchestra(track, Beat, Strength);

    for (size_t bar = 0; bar < Chords.size(); ++bar) {
        const double beat = double(bar * BeatsPerBar);
        PlayDrums(orchestra, beat, bar % BarsPerPart == BarsPerPart - 1);
        PlayStringsOf(orchestra, beat, Chords[bar]);
        for (size_t note = 1; note < Chords[bar].size(); ++note)
            orchestra.Play(PlayStrings, beat,
                {.seconds = Beat * BeatsPerBar,
                    .hertz = Hertz(Chords[bar][note]),
                    .loudness = 0.014f});
    }
    constexpr Note Flute{.loudness = 0.11f, .pan = -0.1f}, Bars{.loudness = 0.2f, .pan = 0.2f};
    orchestra.Sing(PlaySuling, 0, Story, Flute);
    orchestra.Sing(PlaySuling, BarsPerPart, Higher, Flute);
    orchestra.Sing(PlayGender, 2 * BarsPerPart, Bronze, Bars);

    track.AddRoom(0.1f, 1.4f);
    track.SetPeak(0.52f);
    return track;
}
