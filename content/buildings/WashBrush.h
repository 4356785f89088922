#pragma once

#include "content/shapes/Shape.h"

#include <array>

// A brush of a washing machine, standing along y: rows of thin strips, whose colours wind round it.
struct WashBrush {
    float length, radius, shaftAbove;
    bool hangs;         // or else its strips lie around the shaft, as they do while it turns
    float gap = 0.08f;  // between the middles of two strips
    std::array<uint32_t, 4> colours{0x2467B8, 0x3F8FDB, 0x2467B8, 0xF2C230};
};
MeshData MakeBrush(const WashBrush& brush);
