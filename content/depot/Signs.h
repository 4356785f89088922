#pragma once

#include "content/shapes/Palette.h"
#include "engine/canvas/WorldText.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

#include <span>

// A board with words on it, which the company writes over with its own name.
struct Sign {
    const char* name;
    int minLevel, maxLevel;  // of the garage
    float3 place;
    float heading;  // which way it looks
    float2 size;
    const char* words = "PO Talvik TRANS";
};
std::span<const Sign> Signs();

// On a board that looks along z, around its middle. Letters are as high as a tenth of `size`.
struct Words {
    const char* name;
    const char* text;
    float2 place, box;
    int size;
    Align align = Align::Centre;
    uint32_t colour = palette::Cream;
    bool bold = true;
};
WorldText& AddWords(Object& board, const Words& words);

std::vector<Asset> BoardAssets();
void PlaceSign(Object& parent, const Sign& sign);

// Tells those in the lounge which bus leaves when: a title, and four columns under their heads.
void PlaceDepartureBoard(Object& parent);
