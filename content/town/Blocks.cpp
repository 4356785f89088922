#include "content/town/Blocks.h"

#include "content/town/NearCells.h"
#include "content/town/Plan.h"
#include "content/town/houses/Signs.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/MeshCollider.h"
#include "places/Layers.h"

namespace {

std::vector<Cell> CellsOf(int block) {
    const int2 first = int2(block % Blocks.x, block / Blocks.x) * 2;
    return {{first}, {first + int2(1, 0)}, {first + int2(0, 1)}, {first + int2(1, 1)}};
}

void PlaceCell(Object& block, Object& night, NearCells& details, const Cell& cell) {
    constexpr float FarTo = 0.01f;  // of the picture's height
    Object& root = block.Add("Houses");
    root.SetLayer(Layers::Building);
    root.SetPosition(cell.Middle());
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    DetailLevels::Level far{FarTo, {}};
    for (const Cell::Part part : {Cell::Built, Cell::Floor}) {
        const Ref<Mesh> mesh = Mesh::Named(cell.NameOf(part));
        if (!mesh) continue;
        auto& renderer = root.Add("Far").Add<MeshRenderer>(
            mesh, std::vector{solid, Material::Shared("sign", SignsMaterial)});
        renderer.SetShadows(part == Cell::Built, true);
        far.renderers.emplace_back(renderer);
    }
    root.Add<DetailLevels>().levels = {far};
    details.Add(cell, root);
    for (const Cell::Part part : {Cell::Solids, Cell::Roofs}) {
        const Ref<Mesh> solids = Mesh::Named(cell.NameOf(part));
        if (!solids) continue;
        Object& solid = root.Add("Solid");
        solid.SetLayer(Layers::Building);
        solid.Add<MeshCollider>(solids->Data().positions, solids->Data().indices)
            .onlyHides = part == Cell::Roofs;
    }
    const Ref<Mesh> light = Mesh::Named(cell.NameOf(Cell::Light));
    if (!light) return;
    Object& shines = night.Add("Lamp glow");
    shines.SetPosition(cell.Middle());
    shines.Add<MeshRenderer>(light, Material::Shared("additive", "Lamp glow"))
        .SetShadows(false, false);
}

bool IsBuilt(const Cell& cell) {
    return Mesh::Named(cell.NameOf(Cell::Built)) || Mesh::Named(cell.NameOf(Cell::Floor));
}

}  // namespace

std::vector<Asset> BlockAssets() {
    std::vector<Asset> assets;
    for (int block = 0; block < Blocks.x * Blocks.y; ++block) {
        assets.push_back(MeshesAsset(Regions::NameOf("Block " + std::to_string(block)), [block] {
            std::vector<MeshData> made;
            for (const Cell& cell : CellsOf(block)) {
                for (MeshData& part : MakeFar(cell)) {
                    if (!part.indices.empty()) made.push_back(std::move(part));
                }
            }
            return made;
        }));
    }
    return assets;
}

void PlaceBlocks(Object& town, Object& night) {
    auto& details = town.Add<NearCells>();
    for (int number = 0; number < Blocks.x * Blocks.y; ++number) {
        Object &block = town.Add("Block " + std::to_string(number)), &lit = night.Add(block.name);
        const std::vector<Cell> cells = CellsOf(number);
        for (Object* each : {&block, &lit})
            each->SetPosition((cells.front().Middle() + cells.back().Middle()) / 2.0f);
        for (const Cell& cell : cells) {
            if (IsBuilt(cell)) PlaceCell(block, lit, details, cell);
        }
    }
}
