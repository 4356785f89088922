#include "content/sounds/maker/Song.h"

namespace {

constexpr int BeatsPerBar = Orchestra::BeatsPerBar, BarsPerVerse = 8;
constexpr double RingsOut = 7;  // seconds

// The third verse from the end is the quiet one, from which the song grows once more.
struct Form {
    explicit Form(const Song& song)
        : bars(int(song.verses.size()) * BarsPerVerse), quiet(int(song.verses.size()) - 3),
          strength{{{0, 0.75f}, {float(BarsPerVerse), 0.9f}, {float(quiet * BarsPerVerse), 0.95f},
              {float(quiet * BarsPerVerse + 2), 0.72f}, {float(bars - BarsPerVerse), 1},
              {float(bars), 0.7f}}} {}

    int bars, quiet;
    Curve strength;
};

Track TrackFor(const Song& song, const Form& form) {
    Track track(song.beat * BeatsPerBar * form.bars + RingsOut);
    track.quality = 0.3f;  // there are hours of them
    return track;
}

// The highest note of the chord that lies well below the tune's.
float Below(const Chord& chord, float hertz) {
    float best = 0;
    for (size_t i = 1; i < chord.size(); ++i) {
        float note = Hertz(chord[i]);
        while (note * 2 < hertz / 1.17f)
            note *= 2;
        if (note < hertz / 1.17f) best = std::max(best, note);
    }
    return best;
}

// A second player goes along with the tune's long notes.
void Accompany(
    Orchestra& orchestra, Orchestra::Instrument instrument, int bar, const Verse& verse, Note note) {
    std::istringstream in(verse.tune);
    double beat = 0, beats = 0;
    for (std::string name; in >> name >> beats; beat += beats) {
        if (name == "-" || beats < 1) continue;
        note.hertz = Below(verse.chords[size_t(beat) / BeatsPerBar], Hertz(name));
        note.seconds = orchestra.beatSeconds * beats;
        if (note.hertz > 0) orchestra.Play(instrument, bar * BeatsPerBar + beat, note);
    }
}

void Bass(Orchestra& orchestra, double beat, const Chord& chord, bool walks) {
    const float root = Hertz(chord[0]), fifth = root * (root > 110 ? 0.75f : 1.5f);
    const double beats = orchestra.beatSeconds;
    orchestra.Play(PlayKacapi, beat, {.seconds = 2 * beats, .hertz = root, .loudness = 0.3f});
    orchestra.Play(PlayKacapi, beat + 2, {.seconds = beats, .hertz = fifth, .loudness = 0.2f});
    if (walks)
        orchestra.Play(PlayKacapi, beat + 3, {.seconds = beats, .hertz = root, .loudness = 0.17f});
}

// One picks single strings, the other strikes all of them just after each beat.
void SmallGuitars(Orchestra& orchestra, double beat, const Chord& chord) {
    constexpr int Picked[] = {4, 2, 3, 2, 4, 3, 2, 3};
    for (int i = 0; i < 8; ++i)
        orchestra.Play(PlayKacapi, beat + i / 2.0,
            {.seconds = 0.22,
                .hertz = 2 * Hertz(chord[Picked[i]]),
                .loudness = i % 2 ? 0.042f : 0.03f,
                .pan = 0.5f});
    for (const double at : {0.5, 1.5, 2.5, 3.5}) {
        for (size_t string = 2; string < chord.size(); ++string)
            orchestra.Play(PlayKacapi, beat + at + 0.025 * double(string),
                {.seconds = 0.12, .hertz = Hertz(chord[string]), .loudness = 0.06f, .pan = -0.5f});
    }
}

void RollingZither(Orchestra& orchestra, double beat, const Chord& chord, bool falls) {
    constexpr int Rising[] = {1, 2, 3, 4, 3, 4, 2, 3}, Falling[] = {4, 3, 2, 1, 2, 3, 4, 2};
    for (int i = 0; i < 8; ++i)
        orchestra.Play(PlayKacapi, beat + i / 2.0,
            {.seconds = 1.2,
                .hertz = Hertz(chord[(falls ? Falling : Rising)[i]]),
                .loudness = i % 4 ? 0.075f : 0.1f,
                .pan = -0.4f});
}

struct Hit {
    double beat;
    float hertz, loudness;
};

void Drums(Orchestra& orchestra, double beat, bool push) {
    constexpr float Low = 88, Middle = 132, High = 205;
    constexpr Hit Walking[] = {{0, Low, 0.16f}, {1.5, High, 0.04f}, {2, Middle, 0.08f},
        {2.75, High, 0.03f}, {3, Middle, 0.07f}, {3.5, High, 0.045f}};
    constexpr Hit Pushing[] = {{0, Low, 0.24f}, {0.75, High, 0.05f}, {1, High, 0.09f},
        {1.5, High, 0.06f}, {2, Low, 0.13f}, {2.5, High, 0.08f}, {3, Middle, 0.2f},
        {3.5, Middle, 0.1f}};
    for (const Hit& hit : push ? std::span<const Hit>(Pushing) : Walking)
        orchestra.Play(PlayKendang, beat + hit.beat,
            {.hertz = hit.hertz, .loudness = hit.loudness, .pan = 0.15f});
    for (int i = 0; i < 8; ++i)
        orchestra.Play(
            PlayShaker, beat + i / 2.0, {.loudness = i % 2 ? 0.045f : 0.02f, .pan = 0.35f});
}

void End(Orchestra& orchestra, int bars, const Chord& chord) {
    const double beat = bars * BeatsPerBar;
    orchestra.Carpet(bars, {chord}, 0.014f);
    orchestra.Play(PlayGong, beat, {.seconds = 6, .hertz = Hertz(chord[0]), .loudness = 0.22f});
    for (size_t note = 1; note < chord.size(); ++note)
        orchestra.Play(PlayKacapi, beat + 0.15 * double(note),
            {.seconds = 5, .hertz = Hertz(chord[note]), .loudness = 0.11f});
    orchestra.Play(PlayGender, beat + 0.8,
        {.seconds = 5, .hertz = 2 * Hertz(chord[3]), .loudness = 0.14f});
}

}  // namespace

Track ByDay(const Song& song) {
    const Form form(song);
    Track track = TrackFor(song, form);
    Orchestra orchestra(track, song.beat, form.strength);
    const bool push = song.strum == Song::Strum::Dangdut;

    for (int at = 0; at < int(song.verses.size()); ++at) {
        const Verse& verse = song.verses[at];
        const int first = at * BarsPerVerse;
        for (int bar = 0; bar < BarsPerVerse; ++bar) {
            const double beat = (first + bar) * BeatsPerBar;
            const Chord& chord = verse.chords[bar];
            Bass(orchestra, beat, chord, bar % 2 && at != form.quiet);
            if (song.strum == Song::Strum::Rolling || at == form.quiet)
                RollingZither(orchestra, beat, chord, bar % 2);
            else
                SmallGuitars(orchestra, beat, chord);
            if (at > 0 && at != form.quiet) Drums(orchestra, beat, push);
        }
        if (at > 1) orchestra.Carpet(first, verse.chords, 0.009f);
        // Flute and bronze take turns; later the other one goes along.
        const bool flute = at % 2 == 0;
        constexpr Note Flute{.loudness = 0.1f, .pan = -0.12f}, Bronze{.loudness = 0.22f, .pan = 0.2f};
        orchestra.Sing(flute ? PlaySuling : PlayGender, first, verse.tune, flute ? Flute : Bronze);
        if (at < 2 || at == form.quiet) continue;
        Note second = flute ? Bronze : Flute;
        second.loudness *= 0.45f;
        Accompany(orchestra, flute ? PlayGender : PlaySuling, first, verse, second);
    }
    End(orchestra, form.bars, song.last);
    track.AddRoom(0.12f, 1.6f);
    track.FadeOut(3);
    track.SetPeak(0.6f);
    return track;
}

Track ByNight(const Song& song) {
    const Form form(song);
    Track track = TrackFor(song, form);
    Orchestra orchestra(track, song.beat, form.strength);

    for (int at = 0; at < int(song.verses.size()); ++at) {
        const Verse& verse = song.verses[at];
        const int first = at * BarsPerVerse;
        orchestra.Carpet(first, verse.chords, 0.02f);
        orchestra.Play(PlayGong, first * BeatsPerBar,
            {.seconds = 9, .hertz = Hertz(verse.chords[0][0]), .loudness = 0.2f});
        for (int bar = 0; bar < BarsPerVerse; ++bar) {
            const double beat = (first + bar) * BeatsPerBar;
            const Chord& chord = verse.chords[bar];
            orchestra.Play(PlayKacapi, beat, {.hertz = Hertz(chord[0]), .loudness = 0.2f});
            // Few notes, like drops from a roof.
            constexpr int Drops[] = {2, 4, 3, 4};
            for (int i = 0; i < 4; ++i)
                orchestra.Play(PlayGender, beat + i + 0.5,
                    {.hertz = Hertz(chord[Drops[(i + bar) % 4]]),
                        .loudness = 0.07f,
                        .pan = i % 2 ? 0.5f : -0.5f});
        }
        // Every other verse only the tune's long notes are left. The flute plays it low.
        std::istringstream in(verse.tune);
        double beat = first * BeatsPerBar, beats = 0;
        const bool flute = at % 4 == 2;
        for (std::string name; in >> name >> beats; beat += beats) {
            if (name == "-" || (at % 2 && beats < 1)) continue;
            orchestra.Play(flute ? PlaySuling : PlayGender, beat,
                {.seconds = song.beat * (flute ? beats : beats + 2),
                    .hertz = Hertz(name) / (flute ? 2 : 1),
                    .loudness = flute ? 0.085f : 0.17f,
                    .pan = 0.1f});
        }
    }
    End(orchestra, form.bars, song.last);
    track.Soften(0.45f);
    track.AddRoom(0.22f, 2.8f);
    track.FadeOut(3);
    track.SetPeak(0.5f);
    return track;
}
