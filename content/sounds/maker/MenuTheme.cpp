#include "content/sounds/maker/Orchestra.h"
#include "content/sounds/maker/Sounds.h"

namespace {

// A calm piece in D. Its tunes keep to the five tones of a degung orchestra: D, F#, G, A and C#.

constexpr double Beat = 0.8;  // seconds
constexpr int BeatsPerBar = Orchestra::BeatsPerBar;
constexpr int BarsPerPart = 8;

const Chord D{"D2", "A3", "C#4", "E4", "F#4"};
const Chord G{"G2", "B3", "D4", "F#4", "A4"};
const Chord Bm{"B1", "A3", "D4", "F#4", "B4"};
const Chord Fm{"F#2", "A3", "C#4", "E4", "A4"};
const Chord Em{"E2", "G3", "B3", "D4", "F#4"};
const Chord A{"A1", "G3", "B3", "D4", "E4"};

const std::vector<Chord> Chords = {
    D, D, G, G, Bm, Fm, G, A,     // the bronze sings
    D, D, G, G, Bm, Fm, G, A,     // a flute answers
    Em, A, Fm, Bm, Em, Fm, G, A,  // a light rain
    D, D, G, G, Bm, Fm, G, A,     // all together
};

// One bar a line.
constexpr const char* Song = R"(
    F#5 2  A5 1  G5 1
    F#5 3  D5 1
    D5 1  F#5 1  A5 2
    G5 1  F#5 3
    F#5 2  D5 1  C#5 1
    C#5 3  A4 1
    D5 1  F#5 1  G5 1  A5 1
    G5 2  D5 2)";
constexpr const char* Answer = R"(
    A5 2.5  C#6 0.5  D6 1
    C#6 1  A5 3
    G5 0.5  A5 0.5  D6 2  C#6 0.5  A5 0.5
    A5 1  F#5 3
    F#5 1  A5 1  D6 2
    C#6 3  A5 1
    G5 1  A5 0.5  G5 0.5  F#5 2
    G5 3  - 1)";
constexpr const char* RainSong = R"(
    F#5 4
    A5 3  G5 1
    A5 2  C#6 2
    D6 3  C#6 1
    F#5 2  D5 2
    A5 2  C#6 2
    D6 3  A5 1
    G5 4)";
constexpr const char* Echo = R"(
    - 4
    - 1  A5 0.5  C#6 0.5  D6 2
    - 4
    - 1  D6 1  C#6 0.5  A5 1.5
    - 4
    - 1  A5 1  C#6 2
    D6 3  A5 1
    A5 3  - 1)";

// It grows towards the end, and sinks back to where it began.
const Curve Strength{
    {{0, 0.65f}, {7, 0.7f}, {12, 0.9f}, {16, 0.7f}, {22, 0.8f}, {26, 1}, {29, 1}, {32, 0.65f}}};

void PlayZither(Orchestra& orchestra, double beat, const Chord& chord) {
    constexpr int Rising[] = {1, 2, 3, 4, 3, 2, 4, 3}, Falling[] = {4, 3, 2, 3, 1, 3, 2, 4};
    const bool odd = int(beat) / BeatsPerBar % 2;
    const int* order = odd ? Falling : Rising;
    const float bass = Hertz(chord[0]);
    orchestra.Play(PlayKacapi, beat, {.hertz = bass, .loudness = 0.3f});
    orchestra.Play(PlayKacapi, beat + (odd ? 3 : 2.5), {.hertz = bass, .loudness = 0.16f});
    for (int i = 0; i < 8; ++i) {
        const float loudness = i % 4 ? 0.08f : 0.11f;
        orchestra.Play(PlayKacapi, beat + i / 2.0,
            {.hertz = Hertz(chord[order[i]]), .loudness = loudness, .pan = -0.35f});
    }
}

// Two players share a quick figure, one on each side.
void PlayRain(Orchestra& orchestra, double beat, const Chord& chord) {
    constexpr int Order[] = {4, 3, 2, 4, 3, 2, 4, 3, 4, 3, 2, 4, 3, 2, 1, 2};
    for (int i = 0; i < 16; ++i) {
        const float loudness = i % 4 ? 0.05f : 0.075f;
        orchestra.Play(PlayGender, beat + i / 4.0,
            {.hertz = 2 * Hertz(chord[Order[i]]),
                .loudness = loudness,
                .pan = i % 2 ? 0.6f : -0.6f});
    }
}

void PlayDrums(Orchestra& orchestra, double beat) {
    constexpr float Low = 92, High = 147;
    constexpr struct {
        double beat;
        float hertz, loudness;
    } Hits[] = {{0, Low, 0.22f}, {1.5, High, 0.07f}, {2.5, Low, 0.14f}, {3, High, 0.09f},
        {3.5, High, 0.05f}};
    for (const auto& hit : Hits) {
        orchestra.Play(PlayKendang, beat + hit.beat,
            {.hertz = hit.hertz, .loudness = hit.loudness, .pan = 0.2f});
    }
    for (int i = 0; i < 8; ++i)
        orchestra.Play(
            PlayShaker, beat + i / 2.0, {.loudness = i % 2 ? 0.05f : 0.03f, .pan = 0.4f});
}

}  // namespace

Track MenuTheme() {
    Track track(Beat * BeatsPerBar * double(Chords.size()), true);
    Orchestra orchestra(track, Beat, Strength);

    orchestra.Carpet(0, Chords, 0.024f);
    for (size_t bar = 0; bar < Chords.size(); ++bar) {
        const double beat = double(bar * BeatsPerBar);
        const Chord& chord = Chords[bar];
        if (bar % BarsPerPart == 0)
            orchestra.Play(
                PlayGong, beat, {.seconds = 9, .hertz = Hertz(chord[0]), .loudness = 0.35f});
        PlayZither(orchestra, beat, chord);
        const size_t part = bar / BarsPerPart;
        if (part == 2)
            PlayRain(orchestra, beat, chord);
        else if (part > 0)
            PlayDrums(orchestra, beat);
    }
    constexpr Note Bronze{.loudness = 0.26f, .pan = 0.2f};
    constexpr Note Flute{.loudness = 0.1f, .pan = -0.15f};
    orchestra.Sing(PlayGender, 0, Song, Bronze);
    orchestra.Sing(PlaySuling, 8, Answer, Flute);
    orchestra.Sing(PlayGender, 16, RainSong, Bronze);
    orchestra.Sing(PlayGender, 24, Song, Bronze);
    orchestra.Sing(PlaySuling, 24, Echo, Flute);

    track.AddRoom(0.16f, 2.2f);
    track.SetPeak(0.7f);
    return track;
}
