#include "content/sounds/maker/Song.h"
#include "content/sounds/maker/Sounds.h"

namespace {

const Chord G{"G2", "B3", "D4", "G4", "B4"};
const Chord C{"C3", "G3", "C4", "E4", "G4"};
const Chord D{"D3", "A3", "D4", "F#4", "A4"};
const Chord D7{"D3", "A3", "C4", "F#4", "A4"};
const Chord Am{"A2", "A3", "C4", "E4", "A4"};
const Chord Em{"E2", "G3", "B3", "E4", "G4"};
const Chord Bm{"B2", "F#3", "B3", "D4", "F#4"};
const Chord A7{"A2", "G3", "C#4", "E4", "A4"};
const Chord Fm{"F#2", "A3", "C#4", "F#4", "A4"};
const Chord F{"F2", "A3", "C4", "F4", "A4"};
const Chord Dm{"D3", "A3", "D4", "F4", "A4"};
const Chord G7{"G2", "B3", "D4", "F4", "B4"};
const Chord Gm{"G2", "A#3", "D4", "G4", "A#4"};
const Chord Bb{"A#2", "A#3", "D4", "F4", "A#4"};
const Chord C7{"C3", "A#3", "C4", "E4", "G4"};

// A kroncong in G, as it comes from a radio when the first bus is washed. One bar a line.
Song FirstDeparture() {
    const Verse asks{{G, G, C, G, Am, D7, G, D7}, R"(
        D5 1.5  E5 0.5  D5 1  B4 1
        G4 1  B4 1  D5 2
        E5 1.5  F#5 0.5  G5 1  E5 1
        D5 3  - 1
        C5 1.5  D5 0.5  E5 1  C5 1
        A4 1  C5 1  F#5 1  E5 1
        D5 1.5  C5 0.5  B4 1  G4 1
        A4 3  - 1)"};
    const Verse answers{{G, G, C, G, Am, D7, G, G}, R"(
        G5 1.5  F#5 0.5  G5 1  D5 1
        B4 1  D5 1  G5 2
        G5 1  A5 0.5  G5 0.5  E5 1  G5 1
        D5 3  - 1
        E5 1.5  D5 0.5  C5 1  E5 1
        F#5 1  E5 0.5  D5 0.5  C5 1  A4 1
        B4 1  D5 1  G5 2
        G5 3  - 1)"};
    const Verse wanders{{Em, Bm, C, G, A7, A7, D, D7}, R"(
        G5 2  F#5 1  E5 1
        F#5 2  D5 1  B4 1
        E5 1  G5 1  C6 1.5  B5 0.5
        B5 2  G5 1  - 1
        A5 1.5  G5 0.5  E5 1  C#5 1
        E5 1  G5 1  A5 2
        F#5 1.5  G5 0.5  A5 1  F#5 1
        D5 2  C5 1  A4 1)"};
    const Verse dreams{{C, D, Bm, Em, C, D7, G, G}, R"(
        E5 3  G5 1
        F#5 3  A5 1
        D6 2  B5 1  F#5 1
        G5 3  - 1
        C6 1.5  B5 0.5  G5 1  E5 1
        A5 1.5  G5 0.5  F#5 1  D5 1
        G5 1  B5 1  D6 2
        B5 3  - 1)"};
    return {0.64, {asks, answers, wanders, answers, dreams, wanders, answers}, G};
}

// Over the rice terraces, in the five tones of a degung orchestra.
Song Terraces() {
    const Verse climbs{{Bm, Bm, G, G, D, Fm, G, A7}, R"(
        F#5 2  D5 1  C#5 1
        D5 1  F#5 3
        G5 1.5  F#5 0.5  D5 2
        D5 1  G5 1  F#5 1  D5 1
        A5 2  F#5 1  D5 1
        C#5 1  F#5 1  A5 2
        G5 1.5  A5 0.5  G5 1  D5 1
        C#5 3  - 1)"};
    const Verse looks{{G, A7, Fm, Bm, Em, G, A7, A7}, R"(
        D6 2  A5 1  G5 1
        A5 1  C#6 1  A5 2
        F#5 1.5  G5 0.5  A5 1  C#6 1
        D6 3  - 1
        G5 1.5  F#5 0.5  G5 1  D5 1
        D5 1  G5 1  A5 1  G5 1
        C#6 2  A5 1  G5 1
        A5 3  - 1)"};
    const Verse rests{{D, D, G, G, Fm, Bm, Em, A7}, R"(
        F#5 4
        A5 2  D6 2
        D6 3  A5 1
        G5 4
        C#6 2  A5 2
        F#5 3  D5 1
        G5 2  D5 2
        C#5 2  A4 2)"};
    const Verse returns{{Bm, Bm, G, G, D, A7, D, D}, R"(
        F#5 2  D5 1  C#5 1
        D5 1  F#5 3
        G5 1.5  F#5 0.5  D5 2
        D5 1  G5 1  A5 1  G5 1
        A5 2  F#5 1  D5 1
        C#5 1.5  D5 0.5  C#5 1  A4 1
        D5 1  F#5 1  A5 2
        F#5 3  - 1)"};
    return {0.74, {climbs, looks, climbs, rests, looks, returns}, D, Song::Strum::Rolling};
}

// A langgam in C: a song that leans on the half steps below C and F.
Song LastPassengers() {
    const Verse calls{{C, C, F, C, F, G7, C, G7}, R"(
        G5 1.5  F5 0.5  E5 1  C5 1
        B4 1  C5 1  E5 2
        F5 1.5  E5 0.5  F5 1  A5 1
        G5 3  - 1
        C6 1  B5 0.5  G5 0.5  F5 2
        G5 1  F5 1  B4 2
        C5 1  E5 1  G5 1  E5 1
        F5 1.5  E5 0.5  B4 1  - 1)"};
    const Verse comes{{C, C, F, C, F, G7, C, C}, R"(
        G5 1.5  F5 0.5  E5 1  C5 1
        E5 1  G5 1  C6 2
        C6 1.5  B5 0.5  G5 1  F5 1
        E5 3  - 1
        F5 1.5  G5 0.5  F5 1  C5 1
        B4 1  F5 1  G5 1  B4 1
        C5 2  E5 1  B4 1
        C5 3  - 1)"};
    const Verse waits{{Am, Em, F, C, Dm, Dm, G7, G7}, R"(
        C6 2  B5 1  A5 1
        B5 2  G5 1  E5 1
        A5 1.5  G5 0.5  F5 1  A5 1
        G5 3  - 1
        F5 1  A5 1  D6 1.5  C6 0.5
        A5 2  F5 1  D5 1
        G5 1.5  F5 0.5  D5 1  B4 1
        D5 1  F5 1  G5 1  - 1)"};
    const Verse sleeps{{F, G, Em, Am, F, G7, C, C}, R"(
        A5 3  C6 1
        B5 3  G5 1
        G5 1  B5 1  E6 2
        C6 3  A5 1
        A5 1.5  G5 0.5  F5 1  C5 1
        D5 1  G5 1  F5 1  D5 1
        E5 1  G5 1  C6 2
        G5 3  - 1)"};
    return {0.7, {calls, comes, waits, comes, sleeps, waits, comes}, C};
}

// Brisk as a brush, in F.
Song Suds() {
    const Verse soaps{{F, Dm, Bb, C, F, Dm, Gm, C7}, R"(
        C5 0.5  F5 0.5  A5 1  G5 0.5  F5 0.5  G5 1
        A5 1  F5 0.5  D5 0.5  F5 2
        D5 0.5  F5 0.5  A#5 1  A5 0.5  F5 0.5  D5 1
        G5 2  E5 1  - 1
        C5 0.5  F5 0.5  A5 1  C6 0.5  A5 0.5  G5 1
        F5 1  A5 0.5  F5 0.5  D5 2
        A#4 0.5  D5 0.5  G5 1  F5 0.5  D5 0.5  A#4 1
        C5 1  E5 1  G5 1  - 1)"};
    const Verse shines{{F, Dm, Bb, C, F, Bb, C7, F}, R"(
        C5 0.5  F5 0.5  A5 1  G5 0.5  F5 0.5  G5 1
        A5 1  F5 0.5  D5 0.5  F5 2
        D5 0.5  F5 0.5  A#5 1  A5 0.5  F5 0.5  D5 1
        G5 2  E5 1  - 1
        A5 1  C6 1  A5 0.5  G5 0.5  F5 1
        D6 1  A#5 1  F5 1  D5 1
        E5 0.5  G5 0.5  C6 1  A#5 0.5  G5 0.5  E5 1
        F5 3  - 1)"};
    const Verse rinses{{Bb, C, Am, Dm, Gm, C7, F, F}, R"(
        D6 1.5  C6 0.5  A#5 1  F5 1
        E5 1  G5 1  C6 2
        C6 1.5  B5 0.5  A5 1  E5 1
        F5 1  A5 1  D6 2
        A#5 1.5  A5 0.5  G5 1  D5 1
        E5 1  G5 1  A#5 1  G5 1
        A5 1  F5 0.5  G5 0.5  A5 1  C6 1
        A5 3  - 1)"};
    const Verse drips{{Dm, Dm, Bb, Bb, Gm, Gm, C, C7}, R"(
        D5 2  F5 2
        A5 3  F5 1
        D5 2  F5 2
        A#5 3  - 1
        G5 2  A#5 2
        D6 3  A#5 1
        C6 2  G5 2
        E5 3  - 1)"};
    return {0.52, {soaps, shines, rinses, shines, soaps, drips, rinses, shines}, F,
        Song::Strum::Dangdut};
}

}  // namespace

Track FirstDepartureByDay() {
    return ByDay(FirstDeparture());
}

Track FirstDepartureByNight() {
    return ByNight(FirstDeparture());
}

Track TerracesByDay() {
    return ByDay(Terraces());
}

Track TerracesByNight() {
    return ByNight(Terraces());
}

Track LastPassengersByDay() {
    return ByDay(LastPassengers());
}

Track LastPassengersByNight() {
    return ByNight(LastPassengers());
}

Track SudsSong() {
    return ByDay(Suds());
}
