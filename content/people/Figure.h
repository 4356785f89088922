#pragma once

#include "content/people/Build.h"
#include "content/shapes/Palette.h"
#include "engine/drawing/MeshData.h"

#include <span>

// Somebody to look at: a body in clothes. All come from one builder; what makes them different
// stands here.
struct Figure {
    enum class Head { Hair, LongHair, Bun, Scarf, Peci, Cap };
    enum class Below { Trousers, Shorts, Skirt };

    std::string name;
    Build build;
    Head head = Head::Hair;
    Below below = Below::Trousers;
    bool longSleeves = false;
    bool tucked = false;  // the shirt ends at the belt
    bool tunic = false;   // the shirt reaches to the knees
    bool badges = false;  // shoulder pieces and a name plate

    uint32_t skin = 0x9A6A48, hair = 0x1D1714;
    uint32_t upper = palette::Cream, lower = 0x2D3442, headwear = 0xC98A8A, shoes = 0x2A211C;
};

// The same look in several colours. `detail` 0 is for near, 2 for a speck.
std::vector<MeshData> MakeFigures(std::span<const Figure> colours, int detail = 0);
