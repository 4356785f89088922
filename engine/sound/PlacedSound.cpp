/*
 * Adds a source to the object with inSpace at 1 and returns it, so callers can change the rest.
 */
#include "engine/sound/PlacedSound.h"

SoundSource& AddSound(Object& object, Ref<Sound> sound, float nearest, float farthest) {
    auto& source = object.Add<SoundSource>();
    source.sound = std::move(sound);
    source.group = "Effects";
    source.inSpace = 1;
    source.nearest = nearest;
    source.farthest = farthest;
    return source;
}
