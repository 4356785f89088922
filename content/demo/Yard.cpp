#include "content/demo/Yard.h"

#include "content/nature/Land.h"
#include "content/nature/Trees.h"
#include "content/shapes/Shade.h"

#include <utility>

namespace {

constexpr float Near = 45;  // how far the yard's own ground reaches
constexpr float LawnBegins = -25, WallAt = -32;

void AddWall(Shape& shape, float from, float to) {
    constexpr float Between = 4;
    const float length = to - from, middle = (from + to) / 2;
    shape.look = {palette::PlasterShade, 0.88f};
    shape.Box({middle, 0.75f, WallAt}, {length, 1.6f, 0.18f});
    shape.look = {palette::PlasterBase, 0.85f};
    shape.Box({middle, 0.22f, WallAt}, {length, 0.56f, 0.24f});
    shape.Box({middle, 1.60f, WallAt}, {length, 0.10f, 0.34f}, 0.04f);
    for (float x = from; x <= to; x += Between) {
        shape.look = {palette::PlasterTrim, 0.85f};
        shape.Box({x, 0.92f, WallAt}, {0.36f, 1.9f, 0.36f}, 0.03f);
        shape.look = {palette::PlasterBase, 0.85f};
        shape.Box({x, 1.92f, WallAt}, {0.48f, 0.12f, 0.48f}, 0.04f);
    }
}

void AddKerb(Shape& shape) {
    for (int i = -int(Near); i < int(Near); ++i) {
        shape.look = {i % 2 ? palette::Steel : palette::RoadWhite, 0.8f};
        shape.Box({i + 0.5f, 0.07f, LawnBegins}, {0.99f, 0.16f, 0.2f}, 0.03f);
    }
}

void AddBays(Shape& shape) {
    shape.look = {palette::RoadWhite, 0.8f};
    for (int i = 0; i < 7; ++i)
        shape.Box({i * 4.4f - 11, 0.004f, -16}, {0.13f, 0.012f, 13}, 0.002f);
    shape.look = {palette::RoadYellow, 0.8f};
    shape.Box({0, 0.004f, -7.5f}, {60, 0.012f, 0.13f}, 0.002f);
}

Plants Green() {
    Plants plants;
    struct Tree {
        float x, z, height;
    };
    uint32_t seed = 1;
    for (const Tree& tree :
        {Tree{-24, -29, 9}, {-9, -35, 8.6f}, {9, -36, 9.6f}, {22, -29, 8}, {33, -34, 9}}) {
        plants.AddShadeTree({tree.x, 0, tree.z}, tree.height, seed++);
    }
    for (const Tree& palm :
        {Tree{-15, -28, 9.5f}, {-12.5f, -29.5f, 8.2f}, {3, -28, 10.2f}, {14, -28.5f, 9}}) {
        plants.AddPalm({palm.x, 0, palm.z}, palm.height, seed++);
    }
    for (int i = 0; i < 26; ++i) {
        const float3 place{i * 2.2f - 28, 0, WallAt + 1}, reach{0.85f, 0.62f, 0.55f};
        plants.AddShrub(place, reach, seed++);
        if (i % 3 == 1) plants.AddFlowers(place, reach, seed++);
    }
    // These two stand outside the picture, on the sunny side: it is their shade that is wanted.
    plants.AddShadeTree({-24, 0, 14}, 10.5f, seed++);
    plants.AddShadeTree({-28.5f, 0, 5.5f}, 9.5f, seed++);
    return plants;
}

// Fine enough for the shade that is baked into it.
Shape Ground() {
    Shape ground;
    ground.Patch(Steps(150), Steps(110), [&](float u, float v) {
        const float3 place{Blend(-Near, Near, u), 0, Blend(-Near, 20.0f, v)};
        const bool lawn = place.z < LawnBegins;
        ground.look = lawn ? Look{palette::Lawn, 0.95f, 1} : Look{palette::Asphalt, 0.82f};
        return Spot{place, {0, 1, 0}, {place.x, place.z}};
    });
    return ground;
}

}  // namespace

std::vector<MeshData> MakeYard() {
    Plants plants = Green();
    Shape& solid = plants.wood;
    AddWall(solid, -44, 44);
    AddKerb(solid);
    AddBays(solid);
    Shape ground = Ground();

    Shade shade;
    shade.Add(solid.mesh);
    shade.Add(plants.leaves.mesh);
    std::vector<MeshData> meshes{std::move(ground.mesh), std::move(solid.mesh)};
    shade.BakeOnce("Yard", meshes, {.reach = 4, .rays = 32, .least = 0.3f});
    meshes[0].name = "Yard ground";
    meshes[1].name = "Yard";
    meshes.push_back(std::move(plants.leaves.mesh));
    meshes.back().name = "Yard leaves";
    meshes.push_back(MakeLand({.from = Near}));
    return meshes;
}
