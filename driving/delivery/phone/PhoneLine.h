#pragma once

#include "engine/sound/Sound.h"

// The same recording as it comes out of a telephone. None stays none.
Ref<Sound> OverThePhone(const Ref<Sound>& recorded);
