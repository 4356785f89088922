#pragma once

#include "content/characters/Character.h"

#include <string_view>

// Fills the wardrobe with all that is for sale.
void FillWardrobe();

// What a character wears, with each piece by its id. One without an id is the character's own.
struct Worn {
    std::string top, pants, shoes, hat;
    bool operator==(const Worn&) const = default;
};
Outfit CutsOf(const Character& who, const Worn& worn);
