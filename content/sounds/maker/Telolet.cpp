#include "content/sounds/maker/Instruments.h"
#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

#include <sstream>

// The musical horn: six trumpets on the roof and a hand that plays them. Every tune keeps to their
// six notes, D, E, F#, A, B and D again, so that two buses that answer each other never quarrel.

namespace {

constexpr double Step = 0.105;  // seconds

// Notes and rests with their steps. The last note of each is held: that is what children wave for.
constexpr const char* Tunes[] = {
    // The call: up, down, and a wink.
    "D5 2 A5 2 F#5 3 - 1 D5 2 A5 2 F#5 2 B5 2 A5 5",
    // A gallop that ends on its toes.
    "A4 1 A4 1 D5 2 A4 1 A4 1 E5 2 A4 1 A4 1 F#5 2 E5 1 F#5 1 A5 5",
    // Water over steps.
    "D6 1 B5 1 A5 1 F#5 1 B5 1 A5 1 F#5 1 E5 1 A5 1 F#5 1 E5 1 D5 1 E5 2 F#5 2 D5 5",
    // Market morning.
    "F#5 2 F#5 1 A5 1 B5 2 A5 2 F#5 2 E5 2 D5 2 E5 2 F#5 1 E5 1 D5 5",
    // Two who tease each other.
    "D5 1 F#5 1 A5 2 - 1 A5 1 F#5 1 D5 2 - 1 D5 1 F#5 1 B5 2 A5 1 B5 1 D6 5",
    // The long road home.
    "A5 4 F#5 2 E5 2 D5 4 E5 2 F#5 2 A5 3 B5 1 A5 6",
    // Drum on the dashboard.
    "D5 1 D5 1 - 1 D5 1 F#5 1 F#5 1 - 1 F#5 1 A5 1 A5 1 B5 1 A5 1 F#5 2 A5 5",
    // A cock on the fence.
    "B5 1 D6 3 B5 1 A5 2 - 1 B5 1 D6 3 A5 1 F#5 2 - 1 E5 1 F#5 1 A5 1 B5 1 D6 6",
    // The whole bank, up and down.
    "D5 1 E5 1 F#5 1 A5 1 B5 1 D6 1 B5 1 A5 1 F#5 1 E5 1 D5 2 A5 2 D6 2 A5 1 B5 1 D6 6",
};

// The air opens the trumpet with a bark, and the pitch climbs into place.
void PlayTrumpet(Track& track, const Note& note) {
    constexpr double Turn = 2 * std::numbers::pi;
    const auto end = float(note.seconds);
    for (const auto& [ratio, loudness] :
        {std::pair(1.0, 0.7f), std::pair(1.006, 0.3f), std::pair(0.5, 0.25f)}) {
        LowPass horn{0.34f};
        double phase = 0;
        track.Add(note.start, end + 0.06, note.pan, [&](float time) {
            const double rise = 1 - 0.05 * std::exp(-time / 0.018);
            const double tremble = 0.004 * SmoothStep(0.25f, 0.5f, time) *
                                   std::sin(Turn * 5.6 * time);
            phase += Turn * note.hertz * ratio * (rise + tremble) / Track::Rate;
            const float bark = 1 + 1.6f * std::exp(-time / 0.03f);
            const auto reed = std::tanh(bark * float(1.5 * std::sin(phase) + 0.5 * std::sin(2 * phase)));
            return note.loudness * loudness * horn(reed) * SmoothStep(0, 0.012f, time) *
                   SmoothStep(end + 0.05f, end, time);
        });
    }
}

}  // namespace

Track Telolet(int tune) {
    std::istringstream notes(Tunes[tune - 1]);
    std::string name;
    int steps = 0;
    double seconds = 0;
    std::vector<Note> melody;
    while (notes >> name >> steps) {
        const double length = steps * Step;
        if (name != "-")
            melody.push_back({.start = 0.01 + seconds,
                .seconds = length - 0.025,
                .hertz = Hertz(name),
                .loudness = 0.5f});
        seconds += length;
    }
    Track track(seconds + 1);
    for (const Note& note : melody)
        PlayTrumpet(track, note);
    track.AddRoom(0.22f, 1.1f);
    track.FadeOut(0.7f);
    track.SetPeak(0.42f);
    return track;
}
