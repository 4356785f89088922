#include "content/grounds/Greenery.h"

#include "content/nature/Trees.h"
#include "engine/base/Random.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Quality.h"

#include <array>

namespace {

struct Detail {
    const char* name;
    float share, leastHeight;
};
constexpr std::array Details{Detail{" near", 1, 0.4f}, Detail{" middle", 0.45f, 0.13f},
    Detail{" far", 0.07f, 0.05f}, Detail{" speck", 0.04f, 0.006f}};

std::string NameOf(Plant plant, const Detail& detail) {
    return "Plant " + std::to_string(int(plant)) + detail.name;
}

MeshData Grow(Plant plant, const Detail& detail) {
    Plants plants;
    plants.detail = detail.share;
    switch (plant) {
    case Plant::ShadeTree: plants.AddShadeTree(float3(0), 9, 1); break;
    case Plant::RoundTree: plants.AddShadeTree(float3(0), 7, 12, 0x6A9440); break;
    case Plant::OldTree: plants.AddShadeTree(float3(0), 12, 5, 0x4F7C38); break;
    case Plant::Palm: plants.AddPalm(float3(0), 10, 3); break;
    case Plant::YoungPalm: plants.AddPalm(float3(0), 5.5f, 8); break;
    case Plant::Count: break;
    }
    return WithParts("", {&plants.leaves, &plants.wood});
}

}  // namespace

std::vector<Asset> PlantAssets() {
    std::vector<Asset> assets;
    for (int i = 0; i < int(Plant::Count); ++i) {
        for (const Detail& detail : Details) {
            const auto plant = Plant(i);
            assets.push_back(
                MeshAsset(NameOf(plant, detail), [=, &detail] { return Grow(plant, detail); }));
        }
    }
    return assets;
}

void PutTree(Object& parent, const Tree& tree) {
    Object& root = parent.Add("Tree");
    root.SetLocalPosition({tree.x, -0.05f, tree.z});
    root.SetLocalRotation(Euler(0, tree.x * 37 + tree.z * 61));  // no two look alike
    root.SetLocalScale(float3(tree.size));
    auto& levels = root.Add<DetailLevels>().levels;
    for (const Detail& detail : Details) {
        auto& renderer = root.Add(detail.name)
                             .Add<MeshRenderer>(Mesh::Named(NameOf(tree.plant, detail)),
                                 std::vector{Material::Shared("leaf", "Leaves"),
                                     Material::Shared("solid", "Wood")});
        renderer.SetShadows(&detail != &Details.back(), true);
        levels.push_back({detail.leastHeight, {&renderer}});
    }
}

void PlantCountry(Object& parent) {
    using enum Plant;
    SeededRandom random(3);
    Object& east = parent.Add("East");  // of the yard, where other places may have the sea
    const auto plant = [&](float x, float z) {
        constexpr Plant Kinds[] = {ShadeTree, RoundTree, Palm, OldTree, Palm, YoungPalm};
        PutTree(
            x > 50 ? east : parent, {Kinds[random.Int(0, 5)], x, z, random.Float(0.75f, 1.15f)});
    };
    // Along the back road, between the houses, and along the banks of the fields.
    for (float x = -230; x < 60; x += random.Float(9, 17)) {
        if (x > 28 && x < 41) continue;
        // One looks over these at the first buses.
        if (x > -80 && x < -34)
            PutTree(parent, {random.Int(0, 2) ? RoundTree : YoungPalm, x, random.Float(39, 43),
                                random.Float(0.35f, 0.75f)});
        else
            plant(x, random.Float(39, 43.5f));
    }
    struct Belt {
        float west, east, south, north;
        int trees;
    };
    for (const Belt& belt : {Belt{-330, 230, 56, 72, 70}, Belt{-330, 230, -95, -74, 50},
             Belt{-300, 260, 78, 115, 40}, Belt{50, 200, -50, 40, 24},
             Belt{-220, -64, -52, -23, 16}, Belt{-330, -244, -50, 40, 14}}) {
        for (int i = 0; i < belt.trees; ++i)
            plant(random.Float(belt.west, belt.east), random.Float(belt.south, belt.north));
    }
}

void PlantGrove(Object& parent, Grove grove, float2 from, float2 to, float apart) {
    constexpr Plant Kinds[] = {Plant::Palm, Plant::OldTree, Plant::RoundTree};
    SeededRandom random(uint32_t(from.x + 1000));
    for (float x = from.x; x <= to.x; x += apart) {
        for (float z = from.y; z <= to.y; z += apart) {
            PutTree(parent, {Kinds[int(grove)], x + random.Float(-0.6f, 0.6f),
                                z + random.Float(-0.6f, 0.6f), random.Float(0.7f, 0.95f)});
        }
    }
}
