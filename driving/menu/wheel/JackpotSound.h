#pragma once

#include "engine/sound/Sound.h"

// What sounds when somebody wins the jackpot: bells run up to a chord, and coins fall into it. It
// takes a moment to make, on any thread.
SoundData MakeJackpotSound();
