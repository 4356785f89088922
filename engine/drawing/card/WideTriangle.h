#pragma once

#include "engine/drawing/card/Card.h"

// One triangle that is larger than the picture, for a material that fills all of it.
struct WideTriangle {
    explicit WideTriangle(float depth);  // 1 is as far away as can be
    ~WideTriangle();
    WideTriangle(const WideTriangle&) = delete;
    WideTriangle& operator=(const WideTriangle&) = delete;

    filament::VertexBuffer* corners;
    filament::IndexBuffer* order;
};
