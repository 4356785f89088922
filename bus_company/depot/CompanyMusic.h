#pragma once

#include "engine/sound/SoundSource.h"

#include <array>
#include <vector>

// The songs that play softly over the company. Each is played in two ways at once, by day and by
// night, and one hears what fits the hour: so the music changes its colour at dusk, however fast
// the days pass, and never loses its place.
class CompanyMusic : public Component {
public:
    using Song = std::array<Ref<Sound>, 2>;  // by day, by night
    std::vector<Song> songs;
    float volume = 0.22f;   // as loud as the birds
    float restSeconds = 6;  // after each song, for the birds alone

    static std::vector<Asset> Assets();
    static CompanyMusic& Add(Scene& scene);  // with the game's own songs

    void OnCreate() override;
    void OnFrame(float) override;

private:
    void PlayNext();

    std::array<Ref<SoundSource>, 2> sources;
    int last = -1;
    float night = -1;    // 0 to 1; not known yet
    float restLeft = 0;  // seconds
};
