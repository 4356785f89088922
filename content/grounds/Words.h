#pragma once

#include "content/shapes/Palette.h"
#include "engine/canvas/WorldText.h"
#include "engine/objects/Object.h"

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
