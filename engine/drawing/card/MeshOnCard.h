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

    void SendVertices(const MeshData& mesh);  // as many as before, in the same places

    struct Part {
        size_t firstIndex, indexCount;
    };
    filament::VertexBuffer* vertices;
    filament::IndexBuffer* indices;
    // A mesh that is as large as a yard is cut in pieces, and those beside the picture are left
    // out.
    struct Piece {
        filament::Box box;
        std::vector<Part> parts;  // one for each material; may be empty
    };
    std::vector<Piece> pieces;
    filament::Box WholeBox() const;
    size_t bones = 0;  // that bend it
};
