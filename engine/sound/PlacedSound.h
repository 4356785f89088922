#pragma once

#include "engine/sound/SoundSource.h"

// One of the "Effects", heard from where its object stands.
SoundSource& AddSound(Object& object, Ref<Sound> sound, float nearest, float farthest = 50);
