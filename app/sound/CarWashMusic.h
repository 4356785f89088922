#pragma once

#include "engine/sound/SoundSource.h"

#include <vector>

// Plays a list of pieces in the background, never the same one twice in a row.
class CarWashMusic : public Component {
public:
    std::vector<Ref<Sound>> clips;
    float volume = 0.16f;
    static inline float Mul = 1;  // the player's volume of music

    void OnStart() override;
    void OnFrame(float) override;

private:
    void PlayNext();

    Ref<SoundSource> src;
    int last = -1;
};
