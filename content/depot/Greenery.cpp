#include "content/depot/Greenery.h"

#include "content/buildings/Yard.h"
#include "content/grounds/Beds.h"
#include "content/grounds/Greenery.h"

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

}  // namespace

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
    return WithParts("", {&plants.leaves, &plants.wood});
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
    return WithParts("", {&plants.leaves, &plants.wood});
}
