#pragma once

#include <string>

// What the game knows about itself. Tests may write something else.
struct Platform {
    static inline std::string Version = "1.0.0";
    static inline std::string Package = "id.kelvane.game";
};
