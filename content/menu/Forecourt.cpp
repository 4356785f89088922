#include "content/menu/Forecourt.h"

#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"
#include "content/nature/Land.h"
#include "content/nature/Trees.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/Mesh.h"

namespace {

constexpr float HalfWidth = 45, Back = -32, Front = 50;
constexpr float LawnEnds = 6;  // from there to the front it is asphalt

MeshData MakeForecourt() {
    Plants plants;
    struct Tree {
        float x, z, height;
    };
    uint32_t seed = 1;
    for (const Tree& tree : {Tree{-24, -29, 9}, {9, -30, 9.6f}, {22, -24, 8}, {33, -29, 9}})
        plants.AddShadeTree({tree.x, 0, tree.z}, tree.height, seed++);
    for (const Tree& palm : {Tree{-11, 2, 9.5f}, {11, 3, 10.2f}, {15, 1, 8.4f}, {-17, -2, 9}})
        plants.AddPalm({palm.x, 0, palm.z}, palm.height, seed++);
    // These two stand outside the picture, on the sunny side: it is their shade that is wanted.
    for (const Tree& tree : {Tree{-14, 42, 10.5f}, {-26, 27, 9.5f}})
        plants.AddShadeTree({tree.x, 0, tree.z}, tree.height, seed++);

    // Beds on both sides of the office's door.
    for (int i = 0; i < 10; ++i) {
        const float3 place{(i % 2 ? -1 : 1) * (2.6f + i / 2 * 1.25f), 0, 4.6f},
            reach{0.8f, 0.55f, 0.6f};
        if (i % 4 > 1)
            plants.AddFlowers(place, reach, seed++);
        else
            plants.AddShrub(place, reach, seed++);
    }

    AddBoundaryWall(plants.wood, {-HalfWidth, 0, Back}, {HalfWidth, 0, Back});
    AddKerb(plants.wood, {-HalfWidth, 0, LawnEnds}, {HalfWidth, 0, LawnEnds});
    return WithParts("", {&plants.leaves, &plants.wood});
}

MeshData MakeGround() {
    constexpr float Cell = 0.6f;  // fine enough for the shade that is baked into it
    Shape ground;
    ground.Patch(
        Steps(int(2 * HalfWidth / Cell)), Steps(int((Front - Back) / Cell)), [&](float u, float v) {
            const float3 place{Blend(-HalfWidth, HalfWidth, u), 0, Blend(Back, Front, v)};
            const bool lawn = place.z < LawnEnds;
            ground.look = lawn ? Look{palette::Lawn, 0.95f, 1} : Look{palette::Asphalt, 0.82f};
            return Spot{place, {0, 1, 0}, {place.x, place.z}};
        });

    Shade shade;
    shade.Add(MakeOffice());
    shade.Add(MakeForecourt());
    shade.BakeOnce("forecourt", {&ground.mesh, 1}, {.reach = 4, .rays = 32, .least = 0.3f});
    return std::move(ground.mesh);
}

MeshData MakeHills() {
    return MakeLand({.from = HalfWidth, .volcanoes = {{790, -3520}}});
}

}  // namespace

std::vector<Asset> ForecourtAssets() {
    return {
        MeshAsset("Forecourt", MakeForecourt),
        MeshAsset("Forecourt ground", MakeGround),
        MeshAsset("Forecourt hills", MakeHills),
    };
}
