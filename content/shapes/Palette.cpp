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

uint32_t Mixed(uint32_t a, uint32_t b, float share) {
    uint32_t mixed = 0;
    for (int shift : {16, 8, 0}) {
        const float from = a >> shift & 0xFF, to = b >> shift & 0xFF;
        mixed |= static_cast<uint32_t>(from + (to - from) * std::clamp(share, 0.0f, 1.0f)) << shift;
    }
    return mixed;
}
