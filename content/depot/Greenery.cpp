#include "content/depot/Greenery.h"

#include "content/buildings/Yard.h"
#include "content/grounds/Beds.h"
#include "content/grounds/Greenery.h"
#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

namespace {

struct Planted {
    int level;
    Tree tree;
};
using enum Plant;
constexpr Planted Yard[] = {
    {0, {OldTree, -39.5f, 4, 1.05f}},  // its shade lies on the asphalt
    {0, {RoundTree, -54, -43}},
    {0, {Palm, -50.5f, -44}},
    {0, {OldTree, -52, -51, 0.9f}},
    {0, {ShadeTree, 24, -33}},
    {0, {Palm, -14, -34}},
    {0, {YoungPalm, 24, -22}},
    {0, {RoundTree, 42, -30, 1.1f}},
    {0, {ShadeTree, 42, 8}},
    {0, {Palm, 42, 29}},
    // This one stands outside the home view, on the sunny side: it is its shade that is wanted.
    {0, {OldTree, -84, 39.5f, 1.15f}},
    {1, {RoundTree, -18, -24, 0.9f}},
    {1, {RoundTree, -2, -24, 0.85f}},
    {1, {RoundTree, 14, -24, 0.95f}},
    {3, {RoundTree, 16.5f, -45}},
    {1, {YoungPalm, -40, 8.5f}},
    {1, {YoungPalm, -54, 8.5f}},
    {2, {Palm, -22.5f, -55.8f}},
    {2, {Palm, -10, -55.8f, 0.9f}},
    {2, {Palm, 2.5f, -55.8f}},
    {2, {Palm, 15, -55.8f, 0.95f}},
    {2, {Palm, 27, -55.8f}},
};

// As large as a bay.
Plants Wild(uint32_t seed, int shrubs) {
    constexpr float2 Half{2, 5.6f};
    const int tufts = Quality::Now().plain ? 12 : 45;
    SeededRandom random(seed);
    Plants plants = Garden();
    plants.detail *= 2;  // they stand alone, and one walks past them
    const auto somewhere = [&] {
        return float3(random.Float(-Half.x, Half.x), 0, random.Float(-Half.y, Half.y));
    };
    for (int i = 0; i < tufts; ++i) {
        const auto there = plants.leaves.Move(
            Shifted(somewhere()) * glm::scale(mat4(1), float3(random.Float(1, 1.9f))));
        AddTallGrass(plants.leaves, seed++);
    }
    for (int i = 0; i < shrubs; ++i) {
        const float wide = random.Float(0.6f, 1.2f);
        plants.AddShrub(somewhere() * 0.8f, {wide, wide * random.Float(0.6f, 1), wide}, seed++);
    }
    for (int i = 0; i < 3; ++i) {
        plants.wood.look = {Varied(0x8F8A7E, random.Float(-0.15f, 0.1f)), 0.9f};
        const float size = random.Float(0.12f, 0.3f);
        plants.wood.Ball(somewhere(), {size, size * 0.6f, size * 0.8f}, 7);
    }
    return plants;
}

MeshData Joined(const Plants& plants) {
    return WithParts("", {&plants.leaves, &plants.wood});
}

}  // namespace

MeshData MakeTallGrass() {
    return Joined(Wild(11, 0));
}
MeshData MakeThicket() {
    return Joined(Wild(400, 4));
}

void PlantYard(std::span<const Ref<Object>> levels) {
    for (const Planted& each : Yard)
        PutTree(*levels[each.level], each.tree);
}

MeshData MakeGardens() {
    Plants plants = Garden();
    AddHedge(plants, {-23.2f, 0, -19}, {18, 0, -19}, 1);
    AddHedge(plants, {-23.2f, 0, -37.4f}, {28, 0, -37.4f}, 100);
    AddHedge(plants, {-37, 0, 9}, {-56, 0, 9}, 200);
    AddHedge(plants, {-37, 0, -4}, {-56, 0, -4}, 300);
    Shape& kerbs = plants.wood;
    for (const float4 island :
        {float4(-57.4f, -5.5f, -35, 10.4f), float4(-24.5f, -38.5f, 30, -18)}) {
        AddKerb(kerbs, {island.x, 0, island.y}, {island.z, 0, island.y});
        AddKerb(kerbs, {island.x, 0, island.w}, {island.z, 0, island.w});
        AddKerb(kerbs, {island.x, 0, island.y}, {island.x, 0, island.w});
        AddKerb(kerbs, {island.z, 0, island.y}, {island.z, 0, island.w});
    }
    return Joined(plants);
}

MeshData MakePark() {
    constexpr float3 Middle{16.5f, 0, -45};
    Plants plants = Garden();
    AddRing(plants, Middle, 2, 1);
    AddHedge(plants, {5, 0, -52.6f}, {28, 0, -52.6f}, 50);
    for (const float heading : {30.0f, 120.0f, 210.0f, 300.0f}) {
        const auto bench = plants.wood.Move(
            Shifted(Middle) * Turned(heading, {0, 1, 0}) * Shifted({0, 0, -4.6f}));
        AddBench(plants.wood, 2.2f);
    }
    return Joined(plants);
}
