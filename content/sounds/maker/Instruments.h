#pragma once

#include "content/sounds/maker/Track.h"

struct Note {
    double start = 0;    // seconds
    double seconds = 1;  // until it is damped or let go
    float hertz = 440;
    float loudness = 1;
    float pan = 0;
};

float Hertz(const std::string& name);  // "F#5"

void PlayGender(Track& track, const Note& note);   // bronze bars over bamboo tubes, struck softly
void PlayGong(Track& track, const Note& note);     // the large one
void PlayKacapi(Track& track, const Note& note);   // a zither
void PlayKendang(Track& track, const Note& note);  // a hand drum
void PlayBamboo(Track& track, const Note& note);   // a short knock
void PlayCoin(Track& track, const Note& note);
void PlayShaker(Track& track, const Note& note);
void PlaySuling(Track& track, const Note& note);   // a bamboo flute
void PlayStrings(Track& track, const Note& note);  // many, very softly
