#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/drawing/card/Card.h"

#include <filament/Box.h>

struct MeshOnCard {
    // The card's copy of a mesh, made when first asked for.
    static std::shared_ptr<MeshOnCard> Of(Ref<Mesh> mesh);

    explicit MeshOnCard(const MeshData& mesh);
    ~MeshOnCard();
    MeshOnCard(const MeshOnCard&) = delete;

    struct Part {
        size_t firstIndex, indexCount;
    };
    filament::VertexBuffer* vertices;
    filament::IndexBuffer* indices;
    filament::Box box;
    std::vector<Part> parts;
    size_t bones = 0;  // that bend it
};
