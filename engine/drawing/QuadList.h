#pragma once

#include "engine/drawing/Texture.h"

// What the canvas hands to the drawing: everything flat on the screen, in order. Points count in
// pixels from the lower left of the window.
struct QuadList {
    struct Vertex {
        float2 place;
        float2 uv;
        uint32_t colour;  // red in the lowest byte, not multiplied by alpha
    };
    // A run of triangles with one texture and one clip.
    struct Batch {
        Ref<Texture> texture;  // none is plain colour
        float4 clip;           // left, bottom, right, top
        uint32_t firstIndex = 0, indexCount = 0;
    };
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Batch> batches;
    uint32_t stamp = 0;  // unchanged while the screen is: then nothing is sent again

    void Clear() {
        vertices.clear();
        indices.clear();
        batches.clear();
    }
};
