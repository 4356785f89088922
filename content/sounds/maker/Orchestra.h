#pragma once

#include "content/sounds/maker/Instruments.h"
#include "content/sounds/maker/Signal.h"

#include <algorithm>
#include <span>
#include <sstream>

using Chord = std::vector<std::string>;  // the lowest note is the bass

// Plays a piece on a track, four beats a bar.
class Orchestra {
public:
    static constexpr int BeatsPerBar = 4;
    using Instrument = void (*)(Track&, const Note&);

    // The strength goes by bars.
    Orchestra(Track& track, double beatSeconds, const Curve& strength)
        : beatSeconds(beatSeconds), track(track), strength(strength) {}

    const double beatSeconds;

    void Play(Instrument instrument, double beat, Note note) {
        // Nobody plays like a clock.
        note.start = beatSeconds * beat + Any(0, 0.015f);
        note.loudness *= strength.At(float(beat / BeatsPerBar)) * Any(0.85f, 1.15f);
        instrument(track, note);
    }

    // Notes and rests ("-") with their beats.
    void Sing(Instrument instrument, int bar, const char* tune, Note note) {
        std::istringstream in(tune);
        double beat = bar * BeatsPerBar, beats = 0;
        for (std::string name; in >> name >> beats; beat += beats) {
            if (name == "-") continue;
            note.hertz = Hertz(name);
            note.seconds = beatSeconds * beats;
            Play(instrument, beat, note);
        }
    }

    // Strings under the chords, one a bar. What a chord shares with the one before it sounds on.
    void Carpet(int first, const std::vector<Chord>& chords, float loudness) {
        const auto has = [&](size_t bar, const std::string& note) {
            return bar < chords.size() && std::ranges::count(chords[bar], note) > 0;
        };
        for (size_t bar = 0; bar < chords.size(); ++bar) {
            for (const std::string& note : std::span(chords[bar]).subspan(1)) {
                if (bar > 0 && has(bar - 1, note)) continue;
                size_t end = bar;
                while (has(end, note))
                    ++end;
                const double beats = double(end - bar) * BeatsPerBar;
                Play(PlayStrings, double((size_t(first) + bar) * BeatsPerBar),
                    {.seconds = beatSeconds * beats, .hertz = Hertz(note), .loudness = loudness});
            }
        }
    }

private:
    Track& track;
    const Curve& strength;
};
