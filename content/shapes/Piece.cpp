#include "content/shapes/Piece.h"

#include "content/shapes/Shade.h"
#include "engine/drawing/Mesh.h"

namespace {

MeshData Make(const Piece& piece, const Surroundings& around) {
    MeshData mesh = piece.make();
    mesh.name = piece.name;
    if (piece.shading == Shading::None) return mesh;

    Shade shade;
    if (piece.shading == Shading::Ground) {
        for (MeshData (*standing)() : around.standing)
            shade.Add(standing());
    } else {
        shade.Add(mesh);
        shade.AddGround(around.halfGround.x, around.halfGround.y);
    }
    shade.BakeOnce(std::string(around.place) + "_" + mesh.name, {&mesh, 1},
        {.reach = 3.2f, .rays = 24, .least = 0.25f});
    return mesh;
}

}  // namespace

Asset PieceAsset(const Piece& piece, Surroundings around) {
    return MeshAsset(
        piece.name, [&piece, around = std::move(around)] { return Make(piece, around); });
}
