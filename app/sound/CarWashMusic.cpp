/*
 * Starts a random piece whenever none is playing and follows the player's volume in each frame.
 */
#include "app/sound/CarWashMusic.h"

#include "engine/base/Random.h"

void CarWashMusic::OnStart() {
    src = Owner().Add<SoundSource>();
    src->group = "Music";
    src->volume = volume * Mul;
    PlayNext();
}

void CarWashMusic::OnFrame(float) {
    src->volume = volume * Mul;
    if (!src->Playing()) PlayNext();
}

void CarWashMusic::PlayNext() {
    if (clips.empty()) return;
    const int count = static_cast<int>(clips.size());
    int next = Random::Int(0, count - 1);
    // The piece after it takes its place: of three, 2 after 2 becomes 0. A single piece repeats.
    if (next == last) next = (next + 1) % count;
    last = next;
    src->sound = clips[next];
    src->Play();
}
