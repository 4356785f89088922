#pragma once

#include "engine/base/TX.h"

// "55%", as the language writes it: "55 %" or "%55".
inline std::string PercentText(int percent) {
    return TX::F("{0}%", percent);
}
