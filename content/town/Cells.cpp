#include "content/town/Cells.h"

#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/town/Roads.h"
#include "content/town/StreetSide.h"

namespace {

Block Build(const Cell& cell, bool near) {
    const float2 from = cell.From(), to = cell.To();
    Block built;
    const auto here = built.Move(Shifted(-cell.Middle()));
    for (const Plot& plot : Plots()) {
        if (glm::any(glm::lessThan(plot.middle, from)) ||
            glm::any(glm::greaterThanEqual(plot.middle, to)))
            continue;
        const auto at = built.Move(plot.pose);
        built.near = near && plot.beside;
        built.behind = near && !plot.beside;
        plot.add(built, plot.seed);
    }
    built.near = near;
    built.behind = false;
    AddStreetSide(built, from, to);
    if (near) AddKerbStones(built.ground, from, to);
    return built;
}

MeshData Boxes(const std::vector<Block::Solid>& solids) {
    Shape shape;
    for (const Block::Solid& solid : solids) {
        const auto at = shape.Move(solid.pose);
        AddHull(shape, solid.size * -0.5f, solid.size * 0.5f);
    }
    return std::move(shape.mesh);
}

}  // namespace

float3 Cell::Middle() const {
    const float2 middle = From() + CellSize / 2;
    const float height = Regions::Now == Region::Mountains ? GroundHeight(middle) : 0;
    return {middle.x, height, middle.y};
}

std::string Cell::NameOf(Part part) const {
    return Regions::NameOf("Town " + std::to_string(at.x) + ' ' + std::to_string(at.y) + ' ' +
                           std::to_string(int(part)));
}

std::vector<MeshData> MakeFar(const Cell& cell) {
    // Solid and lit is what one sees near by.
    Block near = Build(cell, true), far = Build(cell, false);
    far.walls.mesh.Append(far.leaves.mesh);  // from afar they look alike
    std::vector<MeshData> parts{std::move(far.walls.mesh), WithParts("", {&far.ground, &far.signs}),
        std::move(near.light.mesh), Boxes(near.solids), std::move(near.roofs.mesh)};
    for (size_t part = 0; part < parts.size(); ++part)
        parts[part].name = cell.NameOf(Cell::Part(part));
    return parts;
}

std::vector<MeshData> MakeNear(const Cell& cell) {
    Block near = Build(cell, true);
    return {WithParts("", {&near.walls, &near.leaves, &near.signs}), std::move(near.ground.mesh)};
}
