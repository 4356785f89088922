#pragma once

#include <cstdint>

// How a piece of clothing is sewn. Its cloth comes from the wardrobe; what has a colour of its own,
// such as a sole, stands here. Shares count along a limb, heights are those of somebody of usual
// size.

struct TopCut {
    enum class Collar { Round, Shirt, Stand, Hood };
    enum class Front { Plain, Buttons, Zip, Stripes };

    Collar collar = Collar::Round;
    Front front = Front::Plain;
    float sleeves = 0.36f;  // of the arm
    float hem = 0.80f;
    float wide = 0;  // metres, beyond a shirt
    uint32_t trim = 0xE9E2D4;
};

struct PantsCut {
    enum class Kind { Trousers, Sarong };

    Kind kind = Kind::Trousers;
    float ends = 1;  // of the leg
    float wide = 0;
};

struct ShoesCut {
    enum class Kind { Sneakers, Leather, Boots, Sandals };

    Kind kind = Kind::Sneakers;
    uint32_t sole = 0xF1EDE4;
};

struct HatCut {
    enum class Kind { None, Cap, Helmet, SafetyHelmet, Peci, Headcloth, Headscarf, StrawHat };

    Kind kind = Kind::None;
    uint32_t trim = 0x23262B;
};

// What cloth is woven and printed like.
enum class Fabric {
    Plain,
    Strands,  // of hair
    Denim,
    Leather,
    Kawung,
    Parang,
    Clouds,
    Flannel,
    Sarong,
    Stripes,
    Blossoms,
    Straw,
    Count
};

struct Outfit {
    TopCut top;
    PantsCut pants;
    ShoesCut shoes;
    HatCut hat;
};
