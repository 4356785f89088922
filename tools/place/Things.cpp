#include "tools/place/Things.h"

#include "content/town/Trees.h"
#include "content/town/houses/Parts.h"
#include "engine/base/Log.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"
#include "tools/builders/RoadTool.h"

#include <map>

namespace {

using Add = void (*)(Block& block, uint32_t seed);

// From bank to bank, 50 m along x, under a road that is 7 m wide.
void AddBridge(Block& block, uint32_t) {
    constexpr float Half = 25, Side = 4.2f, Deck = 0.08f;
    block.walls.look = {0xB9B2A2, 0.9f};
    AddSlab(block.walls, {-Half, -0.9f, -Side}, {Half, Deck - 0.12f, Side});
    for (const float x : {-9.0f, 9.0f})
        AddSlab(block.walls, {x - 0.7f, -6, -Side + 0.5f}, {x + 0.7f, -0.9f, Side - 0.5f});
    for (const float z : {-Side, Side}) {
        block.walls.look = {palette::Cream, 0.8f};
        AddSlab(block.walls, {-Half, Deck - 0.4f, z - 0.15f}, {Half, 0.55f, z + 0.15f});
        const auto rail = block.walls.Move(Shifted({0, 0.1f, z}));
        AddRailing(block.walls, 2 * Half, palette::Teal);
        block.AddSolid({0, 0.5f, z}, {2 * Half, 1.4f, 0.3f});
    }
}

// Trees, as close together as they like.
void AddGrove(Block& block, uint32_t seed) {
    constexpr float Reach = 17;
    SeededRandom random(seed);
    for (int i = 0; i < 11; ++i) {
        const float turn = random.Float(0, 2 * Pi), away = Reach * std::sqrt(random.Float());
        const auto at = block.Move(Shifted({away * std::sin(turn), 0, away * std::cos(turn)}));
        (random.Int(0, 3) ? AddGardenTree : AddGardenPalm)(block, uint32_t(random.Int(1, 9999)));
    }
}

const std::map<std::string_view, Add> Kinds{
    {"Home", AddHome},
    {"KampungHome", AddKampungHome},
    {"Warung", AddWarung},
    {"Stall", AddStall},
    {"BusShelter", AddBusShelter},
    {"Signpost", AddSignpost},
    {"Billboard", AddBillboard},
    {"Lamp", [](Block& block, uint32_t) { AddStreetLamp(block); }},
    {"ParkedCar", AddParkedCar},
    {"Motorcycle", AddMotorcycle},
    {"Bridge", AddBridge},
    {"Rice",
        [](Block& block, uint32_t seed) {
            AddRiceField(block, {46, 40}, seed);
        }},
    {"Grove", AddGrove},
    {"Tree", AddGardenTree},
    {"Palm", AddGardenPalm},
    {"Bananas", AddBananas},
    // As it looks from afar, and it stays so.
    {"FarTree",
        [](Block& block, uint32_t seed) {
            const bool near = std::exchange(block.near, false);
            AddGardenTree(block, seed);
            block.near = near;
        }},
};

Add AdderOf(const std::string& kind) {
    if (const auto found = Kinds.find(kind); found != Kinds.end()) return found->second;
    const Premises& premises = PremisesOf(kind);
    if (premises.kind == kind) return premises.add;
    Log::Warning("[Place] Nobody knows how to build a " + kind);
    return nullptr;
}

// What stands together is drawn together.
void ShowTogether(Object& place, Object& nightOnly, const std::string& name,
    const std::vector<PlacedThing>& things) {
    const float3 middle = things.front().place;
    const auto build = [=](Block& block) {
        for (const PlacedThing& thing : things) {
            const uint32_t seed = uint32_t(std::abs(thing.place.x * 73 + thing.place.z * 191)) + 1;
            const auto at = block.Move(
                Shifted(thing.place - middle) * Turned(thing.heading, {0, 1, 0}));
            if (const Add add = AdderOf(thing.kind)) add(block, seed);
        }
    };
    BlockAsset(name, build).make()();
    const mat4 pose = Shifted(middle);
    ShowBlock(place, nightOnly, name, pose);

    Block far;
    far.near = false;
    build(far);
    Object& solids = place.Add("Solids");
    for (const Block::Solid& solid : far.solids) {
        Object& box = solids.Add("Solid");
        box.SetLayer(Layers::Building);
        const mat4 world = pose * solid.pose;
        box.SetPose(float3(world[3]), glm::quat_cast(world));
        box.Add<BoxCollider>().size = solid.size;
    }
}

}  // namespace

void PutThings(Object& place, Object& nightOnly, const std::vector<PlacedThing>& things) {
    constexpr float Together = 62;  // metres: larger meshes fall into pieces on the card
    std::map<std::pair<int, int>, std::vector<PlacedThing>> cells;
    for (const PlacedThing& thing : things) {
        const float3 cell = glm::floor(thing.place / Together);
        cells[{int(cell.x), int(cell.z)}].push_back(thing);
    }
    for (const auto& [cell, here] : cells) {
        ShowTogether(place, nightOnly,
            "Things " + std::to_string(cell.first) + " " + std::to_string(cell.second), here);
    }
}

std::vector<PlacedThing> WoodsBeside(const RoadTool& road) {
    constexpr float Clear = 5, Near = 40, Wood = 70;  // metres beside the shoulder; of a wood
    std::vector<PlacedThing> woods;
    SeededRandom random(uint64_t(road.noiseSeed));
    const float pad = road.padWidth + road.padOffset;
    for (size_t i = 0; i < road.terrainInnerLeft.size(); ++i) {
        for (const bool left : {true, false}) {
            const float3 inner = (left ? road.terrainInnerLeft : road.terrainInnerRight)[i],
                         outer = (left ? road.terrainOuterLeft : road.terrainOuterRight)[i];
            const float away = Blend(Clear, road.terrainWidth, std::pow(random.Float(), 1.6f));
            const float3 flat = Blend(inner, outer, away / road.terrainWidth);
            const float up = Clamp01((away - pad) / (road.terrainWidth - pad));
            const float3 place{flat.x, Blend(inner.y, outer.y, up) - 0.1f, flat.z};
            if (Noise(float2(place.x, place.z) / Wood) < 0.42f) continue;
            const int kind = random.Int(0, 9);
            woods.push_back({away > Near ? "FarTree"
                             : kind < 6  ? "Tree"
                             : kind < 8  ? "Palm"
                                         : "Bananas",
                place, random.Float(0, 360)});
        }
    }
    return woods;
}

// Two posts with a wall of split canes between them.
void AddFenceTemplate() {
    static constexpr char Name[] = "Fence/Bamboo";
    if (HasTemplate(Name)) return;
    AddTemplate(Name, [](Object& piece) {
        if (!Mesh::Named(Name)) {
            constexpr float Half = 1, High = 1.2f;
            Shape shape(Name);
            shape.look = {0xB59A5E, 0.8f};
            for (const float z : {-Half, 0.0f})
                AddSlab(shape, {-0.05f, 0, z}, {0.05f, High + 0.1f, z + 0.1f});
            for (const float y : {0.3f, 0.65f, 1.0f})
                AddSlab(shape, {-0.03f, y, -Half}, {0.03f, y + 0.12f, Half});
            Mesh::Make(std::move(shape.mesh));
        }
        piece.Add<MeshRenderer>(Mesh::Named(Name), Material::Shared("solid", "Solid"));
    });
}
