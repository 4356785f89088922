#pragma once

#include "content/characters/Cuts.h"
#include "content/people/Build.h"

#include <span>
#include <string>

// Somebody whom the player can be, in the clothes that he brings along.
struct Character {
    enum class Hair { Short, Quiff, Curls, Bob, Long, Bun };
    enum class Beard { None, Moustache, Chin, Full };
    struct Dye {
        Fabric fabric;
        uint32_t tint = 0xFFFFFF;
    };

    std::string name;
    Build build;
    bool woman = false;
    Hair style = Hair::Short;
    Beard beard = Beard::None;
    bool glasses = false;
    uint32_t skin = 0x9A6A48, hair = 0x1D1714;

    Outfit own;
    Dye top, pants, shoes, hat;
};

// In the order of their names.
std::span<const Character> Cast();
