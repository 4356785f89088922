/*
 * Gives the things drawn below an object colliders while the component is enabled, and removes
 * them when it is disabled. Whatever has levels of detail gets one narrow box, while other meshes
 * become solid triangle by triangle. The colliders sit on new child objects, and the list of these
 * is what OnDisable works through.
 */
#include "bus_company/depot/SolidGround.h"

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

}  // namespace

void SolidGround::SwitchAll(bool on) {
    for (SolidGround* each : FindAll<SolidGround>(Find::All))
        each->SetEnabled(on);
}

void SolidGround::OnEnable() {
    for (const DetailLevels* plant : Owner().AllBelow<DetailLevels>()) {
        solid.push_back(plant->Owner().Add("Solid"));
        AddStem(*solid.back());
    }
    for (const MeshRenderer* shown : Owner().AllBelow<MeshRenderer>()) {
        const Bounds box = shown->WorldBox();
        // The limits are world heights, so they assume ground at zero: a slab whose top is at 0.1
        // stays passable, one at 0.15 becomes solid. Meshes below DetailLevels already have their
        // stem.
        if (!shown->GetMesh() || shown->Owner().Above<DetailLevels>() || box.high.y < Flat ||
            box.low.y > Overhead)
            continue;
        const MeshData& mesh = shown->GetMesh()->Data();
        solid.push_back(shown->Owner().Add("Solid"));
        solid.back()->SetLayer(Layers::Building);
        solid.back()->Add<MeshCollider>(mesh.positions, mesh.indices);
    }
}

void SolidGround::OnDisable() {
    for (Ref<Object> each : solid) {
        if (each) each->Destroy();
    }
    solid.clear();
}
