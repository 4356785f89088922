#include "content/town/houses/Block.h"

#include "content/shapes/Shade.h"
#include "content/town/houses/Signs.h"
#include "engine/drawing/DetailLevels.h"

namespace {

constexpr float NearTo = 120;  // metres; from there on volumes and colours are enough

// Each of these is one renderer, and the first two come with their ground.
constexpr const char *Near = ", near", *Far = ", far", *Ground = ", ground", *Light = ", light";

}  // namespace

void Block::AddSolid(float3 centre, float3 size) {
    solids.push_back({walls.at * Shifted(centre), size});
}

void Block::AddCover(float2 low, float2 high, float height) {
    Cover cover{float2(1e9f), float2(-1e9f), height};
    for (const float2 corner : {low, high, float2(low.x, high.y), float2(high.x, low.y)}) {
        const float3 place = walls.at * float4(corner.x, height, corner.y, 1);
        cover.low = glm::min(cover.low, float2(place.x, place.z));
        cover.high = glm::max(cover.high, float2(place.x, place.z));
        cover.height = place.y;
    }
    covers.push_back(cover);
    constexpr float Thick = 0.3f;
    AddRoof({low.x, height, low.y}, {high.x, height + Thick, high.y});
}

void AddHull(Shape& shape, float3 low, float3 high, float2 in) {
    constexpr uint32_t Faces[][4] = {
        {0, 1, 5, 4}, {2, 3, 7, 6}, {0, 1, 3, 2}, {4, 5, 7, 6}, {0, 2, 6, 4}, {1, 3, 7, 5}};
    const auto first = uint32_t(shape.mesh.positions.size());
    for (int corner = 0; corner < 8; ++corner) {
        const bool top = corner & 2;
        const float2 leans = top ? in : float2(0);
        shape.Vertex({{corner & 1 ? high.x - leans.x : low.x + leans.x, top ? high.y : low.y,
            corner & 4 ? high.z - leans.y : low.z + leans.y}});
    }
    for (const auto& [a, b, c, d] : Faces)
        shape.Face(first + a, first + b, first + c, first + d);
}

void Block::AddRoof(float3 low, float3 high, float2 in) {
    const auto at = roofs.Move(walls.at);
    AddHull(roofs, low, high, in);
}

void Block::ShadeCorners(const std::string& name) {
    Shade shade;
    shade.Add(walls.mesh);
    shade.AddGround(500, 500);
    MeshData meshes[] = {std::move(walls.mesh), std::move(ground.mesh)};
    shade.BakeOnce("town_" + name, meshes, {.reach = 2.6f, .rays = 20, .least = 0.3f});
    walls.mesh = std::move(meshes[0]);
    ground.mesh = std::move(meshes[1]);
}

void Block::LightWalls() {
    constexpr float Strongest = 0.42f;
    MeshData& mesh = walls.mesh;
    for (size_t i = 0; i < mesh.positions.size(); ++i) {
        uint32_t& surface = mesh.surfaces[i];
        if (surface >> 24 == 0) continue;  // panes have a light of their own
        float light = 0;
        for (const Lamp& lamp : lamps) {
            const float3 to = lamp.place - mesh.positions[i];
            const float away = glm::length(to);
            if (away > lamp.reach) continue;
            const float near = 1 - away / lamp.reach,
                        facing = 0.3f + 0.7f * std::max(glm::dot(Unit(to), mesh.normals[i]), 0.0f);
            light += lamp.strength * near * near * facing;
        }
        const uint32_t glow = surface >> 16 & 0xFF,
                       lit = uint32_t(255 * std::min(light, Strongest));
        surface = (surface & 0xFF00FFFF) | std::max(glow, lit) << 16;
    }
}

Asset BlockAsset(std::string name, std::function<void(Block&)> build) {
    return MeshesAsset(name, [name, build = std::move(build)] {
        std::vector<MeshData> made;
        const auto keep = [&](MeshData mesh, const std::string& part) {
            mesh.name = name + part;
            made.push_back(std::move(mesh));
        };
        for (const bool near : {true, false}) {
            Block block;
            block.near = near;
            build(block);
            block.LightWalls();
            if (near) {
                block.ShadeCorners(name);
                keep(std::move(block.light.mesh), Light);
            }
            const std::string level = near ? Near : Far;
            keep(WithParts("", {&block.walls, &block.signs, &block.leaves}), level);
            keep(std::move(block.ground.mesh), level + Ground);
        }
        return made;
    });
}

Object& ShowBlock(Object& parent, Object& nightOnly, const std::string& name, const mat4& pose) {
    const auto show = [&](Object& under, const std::string& part,
                          std::vector<Ref<Material>> materials) -> MeshRenderer& {
        Object& object = under.Add(name + part);
        object.SetPose(float3(pose[3]), quat(pose));
        return object.Add<MeshRenderer>(Mesh::Named(name + part), std::move(materials));
    };
    Object& root = parent.Add(name);
    root.SetPose(float3(pose[3]), quat(pose));
    auto& levels = root.Add<DetailLevels>().levels;
    for (const std::string level : {Near, Far}) {
        MeshRenderer& built = show(root, level,
            {Material::Shared("solid", "Solid"), Material::Shared("sign", SignsMaterial),
                Material::Shared("leaf", "Leaves")});
        MeshRenderer& ground = show(root, level + Ground, {Material::Shared("ground", "Ground")});
        ground.SetShadows(false, true);
        const Ref<Mesh> mesh = built.GetMesh();  // none in a scene that nobody looks at
        const float3 size = mesh ? mesh->Box().Size() : float3(0);
        const float fills = std::max(size.x, size.z) / (NearTo * 0.73f);  // of the picture's height
        levels.push_back({level == Near ? fills : 0.01f, {&built, &ground}});
    }
    show(nightOnly, Light, {Material::Shared("additive", "Lamp glow")}).SetShadows(false, false);
    return root;
}
