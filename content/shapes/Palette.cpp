#include "content/shapes/Palette.h"

#include <algorithm>

uint32_t ColourBytes(uint32_t colour) {
    return (colour >> 16 & 0xFF) | (colour & 0xFF00) | (colour & 0xFF) << 16 | 0xFF000000;
}

uint32_t Varied(uint32_t colour, float by) {
    uint32_t varied = 0;
    for (int shift : {16, 8, 0}) {
        const float part = (colour >> shift & 0xFF) * (1 + by);
        varied |= static_cast<uint32_t>(std::clamp(part, 0.0f, 255.0f)) << shift;
    }
    return varied;
}
