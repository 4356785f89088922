#pragma once

#include "content/sounds/maker/Orchestra.h"

// Eight bars of a song: a chord for each, and the tune over them.
struct Verse {
    std::vector<Chord> chords;
    const char* tune;
};

// A song that the orchestra can play in several ways. However it is played, its bars fall on the
// same moments.
struct Song {
    double beat;  // seconds
    std::vector<Verse> verses;
    Chord last;  // rings out at the end

    enum class Strum {
        Kroncong,  // two small guitars answer each other between the beats
        Rolling,   // a zither goes up and down
        Dangdut,   // the same guitars over drums that push
    } strum = Strum::Kroncong;
};

Track ByDay(const Song& song);    // plucked strings, a flute and soft drums
Track ByNight(const Song& song);  // bronze, strings and much room
