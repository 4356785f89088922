#include "content/sounds/maker/Instruments.h"
#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

#include <sstream>

// The musical horn: six trumpets on the roof and a hand that plays them. Every tune keeps to their
// six notes, D, E, F#, A, B and D again, so that two buses that answer each other never quarrel.

namespace {

constexpr double Step = 0.11;        // seconds
constexpr double LeansBack = 0.014;  // by so much every second step comes late, and the tune dances

// Notes and rests with their steps; two trumpets at once are joined by a stroke. The last note of
// each is held: that is what children wave for.
constexpr const char* Tunes[] = {
    // Three tones that every child by the road asks for, and then all that the driver has to say.
    "D5 1 F#5 1 A5 3 - 1 D5 1 F#5 1 B5 3 - 1 A5 1 F#5 1 E5 2 F#5 2 D5/A5 6",
    // A gallop that ends on its toes.
    "D5 1 D5 1 F#5 2 D5 1 D5 1 A5 2 D5 1 D5 1 B5 2 A5 1 F#5 1 E5 2 F#5 1 F#5 1 A5 2 B5 1 A5 1 "
    "F#5 2 A5/D6 6",
    // Water over steps.
    "D6 1 B5 1 A5 1 F#5 1 B5 1 A5 1 F#5 1 E5 1 A5 1 F#5 1 E5 1 D5 1 E5 2 F#5/A5 2 D5/F#5 6",
    // Market morning.
    "F#5 2 F#5 1 A5 2 B5 1 A5 2 F#5 2 F#5 1 E5 2 D5 1 E5 2 F#5 2 A5 1 B5 2 D6 1 B5 2 F#5/A5 6",
    // Two who tease each other, one below and two above.
    "D5 1 E5 1 F#5 2 A5/D6 1 A5/D6 1 - 2 E5 1 F#5 1 A5 2 B5/D6 1 B5/D6 1 - 2 D5 1 F#5 1 A5 1 B5 1 "
    "A5/D6 6",
    // The long road home, for two voices.
    "D5/F#5 3 E5/A5 1 F#5/A5 4 A5/D6 3 F#5/B5 1 F#5/A5 4 E5/A5 2 D5/F#5 2 E5/A5 3 F#5/B5 1 D5/A5 8",
    // Drum on the dashboard.
    "D5 1 D5 1 - 1 D5 1 F#5 1 - 1 A5 1 A5 1 D5 1 D5 1 - 1 D5 1 B5 1 - 1 A5 1 A5 1 F#5 1 F#5 1 - 1 "
    "E5 1 - 1 E5 1 F#5 2 D5/A5 6",
    // A cock on the fence.
    "A5 1 B5 1 D6 4 B5 1 A5 1 A5 1 B5 1 D6 4 F#5 2 E5 1 F#5 1 A5 1 B5 1 A5 2 F#5 2 A5/D6 7",
    // The whole bank, up and down, and all that the air can hold.
    "D5 1 E5 1 F#5 1 A5 1 B5 1 D6 1 B5 1 A5 1 F#5 1 E5 1 D5 2 A5 2 D6 2 B5 1 A5 1 F#5 1 E5 1 "
    "D5/A5/D6 8",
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
            const auto reed = std::tanh(
                bark * float(1.5 * std::sin(phase) + 0.5 * std::sin(2 * phase)));
            return note.loudness * loudness * horn(reed) * SmoothStep(0, 0.012f, time) *
                   SmoothStep(end + 0.05f, end, time);
        });
    }
}

}  // namespace

Track Telolet(int tune) {
    std::istringstream words(Tunes[tune - 1]);
    std::string names;
    int at = 0, steps = 0;
    const auto time = [](int step) { return 0.01 + step * Step + step % 2 * LeansBack; };
    std::vector<Note> melody;
    for (; words >> names >> steps; at += steps) {
        std::istringstream trumpets(names);
        for (std::string name; names != "-" && std::getline(trumpets, name, '/');)
            melody.push_back({.start = time(at),
                .seconds = time(at + steps) - time(at) - 0.025,
                .hertz = Hertz(name),
                .loudness = names.find('/') == names.npos ? 0.5f : 0.36f});
    }
    Track track(time(at) + 1);
    for (const Note& note : melody)
        PlayTrumpet(track, note);
    track.AddRoom(0.22f, 1.1f);
    track.FadeOut(0.7f);
    track.SetPeak(0.42f);
    return track;
}
