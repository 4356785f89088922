#include "places/ground/SolidGround.h"

#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "places/Layers.h"

namespace {

constexpr float Flat = 0.12f;     // nobody notices such steps
constexpr float Overhead = 2.2f;  // nobody reaches up there

// Trees and lamps are as wide as their stems.
void AddStem(Object& object) {
    constexpr float Width = 0.45f;
    auto& stem = object.Add<BoxCollider>();
    stem.size = {Width, Overhead, Width};
    stem.centre = {0, Overhead / 2, 0};
}

// The triangles that somebody on foot can run into, three indices each.
std::vector<uint32_t> WithinReach(const MeshData& mesh, const mat4& at) {
    std::vector<bool> low(mesh.positions.size());
    for (size_t i = 0; i < low.size(); ++i)
        low[i] = (at * float4(mesh.positions[i], 1)).y < Overhead;
    std::vector<uint32_t> reached;
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const uint32_t* corners = &mesh.indices[i];
        if (low[corners[0]] || low[corners[1]] || low[corners[2]])
            reached.insert(reached.end(), corners, corners + 3);
    }
    return reached;
}

}  // namespace

void SolidGround::SwitchOn(const Bounds& yard) {
    constexpr float Arm = 2;
    reach = {yard.low - Arm, yard.high + Arm};
    for (SolidGround* each : FindAll<SolidGround>(Find::All))
        each->SetEnabled(true);
}

void SolidGround::SwitchOff() {
    for (SolidGround* each : FindAll<SolidGround>(Find::All))
        each->SetEnabled(false);
}

void SolidGround::OnEnable() {
    const auto reached = [](const Bounds& box) {
        return box.low.x < reach.high.x && box.high.x > reach.low.x && box.low.z < reach.high.z &&
               box.high.z > reach.low.z;
    };
    for (const DetailLevels* plant : Owner().AllBelow<DetailLevels>()) {
        if (!reached({plant->Owner().Position(), plant->Owner().Position()})) continue;
        solid.push_back(plant->Owner().Add("Solid"));
        AddStem(*solid.back());
    }
    for (const MeshRenderer* shown : Owner().AllBelow<MeshRenderer>()) {
        const Bounds box = shown->WorldBox();
        if (!shown->GetMesh() || shown->Owner().Above<DetailLevels>() || box.high.y < Flat ||
            box.low.y > Overhead || !reached(box))
            continue;
        const MeshData& mesh = shown->GetMesh()->Data();
        std::vector<uint32_t> low = WithinReach(mesh, shown->Owner().World());
        if (low.empty()) continue;
        solid.push_back(shown->Owner().Add("Solid"));
        solid.back()->SetLayer(Layers::Building);
        solid.back()->Add<MeshCollider>(mesh.positions, std::move(low));
    }
}

void SolidGround::OnDisable() {
    for (Ref<Object> each : solid) {
        if (each) each->Destroy();
    }
    solid.clear();
}
