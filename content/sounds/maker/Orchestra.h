#pragma once

#include "content/sounds/maker/Instruments.h"
#include "content/sounds/maker/Signal.h"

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

private:
    Track& track;
    const Curve& strength;
};
