#include "content/characters/Character.h"

namespace {

using Hair = Character::Hair;
using Beard = Character::Beard;
using Collar = TopCut::Collar;
using Front = TopCut::Front;

// The names are in order already, as the menu pages through them.
const Character Everybody[] = {
    // Has driven trucks for twenty years.
    {.name = "Agus",
        .build =
            {.height = 1.70f, .girth = 1.13f, .shoulders = 1.04f, .vigour = 0.95f, .fingers = true},
        .beard = Beard::Moustache,
        .skin = 0x9A6A48,
        .own = {.top = {.collar = Collar::Shirt, .front = Front::Buttons, .sleeves = 0.42f},
            .shoes = {.kind = ShoesCut::Kind::Sandals, .sole = 0x3A2A20}},
        .top = {Fabric::Kawung},
        .pants = {Fabric::Plain, 0x3B3A3F},
        .shoes = {Fabric::Leather, 0x6B4327},
        .hat = {Fabric::Plain}},
    // A student who earns his fees on the road.
    {.name = "Budi",
        .build = {.height = 1.72f,
            .girth = 0.93f,
            .shoulders = 0.99f,
            .legs = 1.03f,
            .vigour = 1.05f,
            .fingers = true},
        .style = Hair::Quiff,
        .skin = 0xB07C55,
        .own = {.top = {.sleeves = 0.38f}},
        .top = {Fabric::Plain, 0xE08A32},
        .pants = {Fabric::Denim, 0x4E6C94},
        .shoes = {Fabric::Plain, 0xE9E4DA},
        .hat = {Fabric::Plain}},
    {.name = "Dewi",
        .build = {.height = 1.63f,
            .girth = 0.92f,
            .shoulders = 0.91f,
            .legs = 1.02f,
            .vigour = 0.9f,
            .fingers = true},
        .woman = true,
        .style = Hair::Long,
        .skin = 0xC89468,
        .hair = 0x2A1C16,
        .own = {.top = {.sleeves = 0.30f, .hem = 0.83f}},
        .top = {Fabric::Stripes},
        .pants = {Fabric::Denim, 0x3F5578},
        .shoes = {Fabric::Plain, 0xB3383C},
        .hat = {Fabric::Plain}},
    // Somebody's grandfather, who would not stay at home.
    {.name = "Eyang",
        .build = {.height = 1.63f, .girth = 1.02f, .stoop = 9, .vigour = 0.8f, .fingers = true},
        .beard = Beard::Chin,
        .glasses = true,
        .skin = 0xA06F4B,
        .hair = 0xCFCBC2,
        .own =
            {.top = {.collar = Collar::Stand, .front = Front::Buttons, .sleeves = 1, .hem = 0.72f},
                .pants = {.kind = PantsCut::Kind::Sarong, .ends = 0.95f},
                .shoes = {.kind = ShoesCut::Kind::Sandals, .sole = 0x2B211B},
                .hat = {.kind = HatCut::Kind::Peci}},
        .top = {Fabric::Plain, 0xEDE8DC},
        .pants = {Fabric::Sarong},
        .shoes = {Fabric::Leather, 0x4A3020},
        .hat = {Fabric::Plain, 0x22232A}},
    {.name = "Made",
        .build = {.height = 1.71f, .girth = 0.99f, .shoulders = 1.05f, .fingers = true},
        .skin = 0xA87350,
        .own = {.top = {.collar = Collar::Shirt, .front = Front::Buttons, .sleeves = 0.40f},
            .shoes = {.kind = ShoesCut::Kind::Sandals, .sole = 0x2B211B},
            .hat = {.kind = HatCut::Kind::Headcloth}},
        .top = {Fabric::Plain, 0xF0ECE2},
        .pants = {Fabric::Plain, 0x5A4A3C},
        .shoes = {Fabric::Leather, 0x2F2722},
        .hat = {Fabric::Parang}},
    // A grandmother with a heavy foot.
    {.name = "Ratna",
        .build = {.height = 1.57f,
            .girth = 1.09f,
            .shoulders = 0.92f,
            .stoop = 5,
            .vigour = 0.8f,
            .fingers = true},
        .woman = true,
        .style = Hair::Bun,
        .glasses = true,
        .skin = 0xB98560,
        .hair = 0xA9A49C,
        .own = {.top = {.front = Front::Buttons, .sleeves = 0.95f, .hem = 0.76f, .trim = 0xD9A441},
            .pants = {.kind = PantsCut::Kind::Sarong, .ends = 0.96f},
            .shoes = {.kind = ShoesCut::Kind::Sandals, .sole = 0x4A3326}},
        .top = {Fabric::Plain, 0xC4596B},
        .pants = {Fabric::Kawung},
        .shoes = {Fabric::Leather, 0xB98A3E},
        .hat = {Fabric::Plain}},
    {.name = "Siti",
        .build =
            {.height = 1.61f, .girth = 1.02f, .shoulders = 0.92f, .vigour = 0.88f, .fingers = true},
        .woman = true,
        .style = Hair::Bob,
        .skin = 0xBE8A62,
        .own = {.top = {.sleeves = 1, .hem = 0.62f},
            .pants = {.wide = 0.010f},
            .shoes = {.kind = ShoesCut::Kind::Leather, .sole = 0x5A4334},
            .hat = {.kind = HatCut::Kind::Headscarf}},
        .top = {Fabric::Plain, 0x2F7D86},
        .pants = {Fabric::Plain, 0x24484F},
        .shoes = {Fabric::Leather, 0xC9A27A},
        .hat = {Fabric::Plain, 0xEFD9CF}},
    {.name = "Yosef",
        .build =
            {.height = 1.75f, .girth = 1.04f, .shoulders = 1.08f, .vigour = 1.05f, .fingers = true},
        .style = Hair::Curls,
        .beard = Beard::Full,
        .skin = 0x5B3A28,
        .hair = 0x14100E,
        .own = {.top = {.collar = Collar::Hood, .sleeves = 1, .hem = 0.86f, .wide = 0.006f},
            .pants = {.ends = 0.63f, .wide = 0.020f}},
        .top = {Fabric::Plain, 0x3C8C6E},
        .pants = {Fabric::Plain, 0xB9A27C},
        .shoes = {Fabric::Plain, 0x2C3138},
        .hat = {Fabric::Plain}},
};

}  // namespace

std::span<const Character> Cast() {
    return Everybody;
}
