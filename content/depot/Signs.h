#pragma once

#include "content/grounds/Words.h"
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

std::vector<Asset> BoardAssets();
void PlaceSign(Object& parent, const Sign& sign);

// Tells those in the lounge which bus leaves when: a title, and four columns under their heads.
void PlaceDepartureBoard(Object& parent);
