#pragma once

#include "engine/base/Math.h"
#include "engine/sound/Recording.h"

// A sound that is heard at this moment, as the sound device is told of it.
struct Voice {
    int id = 0;  // stays the same for as long as the sound goes on without a jump
    std::shared_ptr<const Recording> recording;
    double position = 0;  // seconds from its beginning
    bool loop = false;
    float volume = 1;
    float pitch = 1;
    bool placed = false;
    float3 direction{0, 0, 1};  // of a placed one, from the ear: x right, y up, z ahead
};
